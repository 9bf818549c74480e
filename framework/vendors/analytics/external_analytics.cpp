/*
 * Turns a command pushed by the backend into analytics events. Initialize registers the handler
 * once the analytics and the command receiver have been injected; each command's data is then
 * converted to an attribute tree, and its events are logged one by one with the common parameters
 * merged in.
 */
#include "framework/vendors/analytics/external_analytics.h"

#include "framework/backend/sync/command_receiver.h"
#include "framework/data/attr/forms/any_extensions.h"
#include "framework/util/log/guarded.h"

namespace Veltrane {

namespace {

constexpr const char* CommonParameters = "common";
constexpr const char* EventsList = "events";
constexpr const char* EventName = "name";
constexpr const char* Parameters = "parameters";

// Takes the parameters by value, so each event extends its own copy and the common set stays
// unchanged for the next one.
IFirebaseAnalytics::Parameters Merged(IFirebaseAnalytics::Parameters parameters, const Attr& more) {
  for (const auto& [key, value] : more.AsDic()) parameters.Set(key, value.ToString());
  return parameters;
}

}  // namespace

void ExternalAnalytics::Describe(Engine::TypeBuilder<ExternalAnalytics>& type) {
  type.Required(&ExternalAnalytics::_analytics)
      .Required(&ExternalAnalytics::_commandReceiver)
      .Initializer(&ExternalAnalytics::Initialize);
}

void ExternalAnalytics::Initialize() {
  _commandReceiver->RegisterCommand(
      CommandName, CommandCallback(Engine::Method<&ExternalAnalytics::TranslateExternalAnalyticsEvents>(this)));
}

void ExternalAnalytics::TranslateExternalAnalyticsEvents(STCCommand& command) {
  Attr payload;
  // Data that cannot be converted drops the whole command here, before any event is logged.
  if (!RunGuarded([&] { payload = AnyExtensions::ToAttr(&command.Data()); })) return;
  const IFirebaseAnalytics::Parameters common = Merged({}, payload[CommonParameters]);
  for (const Attr& event : payload[EventsList].AsList()) {
    const auto name = event[EventName].ToValue<std::string>();
    // Common {"a": 1} and an event's {"b": 2} are sent as a=1 and b=2, both as text. An event
    // without a name is skipped.
    if (!name.empty()) _analytics->LogEvent(name, Merged(common, event[Parameters]));
  }
}

}  // namespace Veltrane
