/*
 * Defines how analytics events are sent, with one implementation that calls the Android kit and
 * one that drops them. Callers hold the interface and need no platform check.
 */
#pragma once

#include "engine/object/object.h"
#include "engine/object/ordered_map.h"

namespace Veltrane {

/// The vendor's analytics.
class IFirebaseAnalytics {
 public:
  using Parameters = Engine::OrderedMap<std::string, std::string>;

  virtual ~IFirebaseAnalytics() = default;
  virtual void LogEvent(const std::string& eventName, const Parameters& parameters) = 0;
};

class AndroidFirebaseAnalytics final : public Engine::Object, public IFirebaseAnalytics {
 public:
  // The class is looked up by this text at run time, so it must match the Java side exactly.
  static constexpr const char* KitClassName =
      "com.veltrane.morvex.extensions.firebaseanalytics.FirebaseAnalyticsService";
  void LogEvent(const std::string& eventName, const Parameters& parameters) override;
};

class EmptyFirebaseAnalytics final : public Engine::Object, public IFirebaseAnalytics {
 public:
  void LogEvent(const std::string&, const Parameters&) override {}
};

}  // namespace Veltrane
