/*
 * Writes the data of an impression as readable text.
 */
#include "framework/marketing/ads/tracking/ads_tracker.h"

#include "engine/object/text.h"

namespace Veltrane {

std::string AdImpressionData::ToString() const {
  // The numbers follow the order of the arguments, so {5} is Revenue; a new field needs its place
  // in both.
  return Engine::Format(
      "Platform {0}\nSource {1}\nUnitName {2}\nInstanceName {3}\nInstanceId {4}\nRevenue {5}\nCurrency {6}\n"
      "Precision {7}\nPlacement {8}\nUserSegment {9}\nUserLifetimeRevenue {10}",
      Platform, Source, UnitName, InstanceName, InstanceId, Revenue, Currency, Precision, Placement, UserSegment,
      UserLifetimeRevenue);
}

}  // namespace Veltrane
