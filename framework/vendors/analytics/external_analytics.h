#pragma once

#include "engine/object/type.h"
#include "framework/vendors/analytics/firebase_analytics.h"

namespace Veltrane {

class ICommandReceiver;
class STCCommand;

/// Forwards the analytics events that the backend pushes. An event's own parameters hold over the common ones.
///
///   {"common": {"a": 1}, "events": [{"name": "purchase", "parameters": {"b": 2}}]}
class ExternalAnalytics final : public Engine::Object {
 public:
  static constexpr const char* CommandName = "external_analytics.send_events";
  static void Describe(Engine::TypeBuilder<ExternalAnalytics>& type);

 private:
  void Initialize();
  void TranslateExternalAnalyticsEvents(STCCommand& command);

  IFirebaseAnalytics* _analytics = nullptr;
  ICommandReceiver* _commandReceiver = nullptr;
};

}  // namespace Veltrane
