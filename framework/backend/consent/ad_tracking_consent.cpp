/*
 * Gives the consent states their names for the engine and the backend, and answers requests where
 * no prompt exists.
 */
#include "framework/backend/consent/ad_tracking_consent.h"

#include "engine/object/text.h"

namespace Veltrane {

void Describe(Engine::EnumBuilder<StatusType>& values) {
  using enum StatusType;
  values.Values<NotApplicable, NotDetermined, Restricted, Denied, Authorized>();
}

std::string ToWireForm(StatusType status) {
  // Lower-cases the enum's name, so NotDetermined becomes "notdetermined".
  return Engine::ToLower(Engine::ToText(status));
}

Engine::Task<> EmptyAdTrackingConsent::Request(Engine::CancellationToken) {
  // There is nobody to ask, so listeners hear NotApplicable before the finished task is returned.
  NotifyListeners(Status());
  return Engine::Task<>::FromResult();
}

}  // namespace Veltrane
