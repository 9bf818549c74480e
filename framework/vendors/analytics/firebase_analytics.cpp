/*
 * Passes analytics events to the Android kit through the phone bridge.
 */
#include "framework/vendors/analytics/firebase_analytics.h"

#include "engine/object/console.h"
#include "framework/util/phone/phone.h"

namespace Veltrane {

void AndroidFirebaseAnalytics::LogEvent(const std::string& eventName, const Parameters& parameters) {
  // The map crosses the bridge as two lists, in which a key and its value share the same index.
  std::vector<std::string> keys, values;
  for (const auto& [key, value] : parameters) {
    keys.push_back(key);
    values.push_back(value);
  }
  try {
    PhoneClass(KitClassName).Call("logEvent", eventName, keys, values);
  } catch (const PhoneError& error) {
    Engine::Console::ErrorOnce(error.what());
  }
}

}  // namespace Veltrane
