/*
 * Translates the iOS plug-in's text messages into application events. The listener passes each
 * message to OnStatusReceived, which reads it as a Status and compares it with the previous one to
 * recognize a return from the background.
 */
#include "framework/core/lifecycle/ios_app_events_controller.h"

#include "framework/core/appevents/app_events.h"
#include "framework/util/log/log.h"
#include "framework/util/phone/phone.h"

namespace Veltrane {

// These names are what OnStatusReceived matches the messages against, so they must equal the
// plug-in's words in upper case.
void Describe(Engine::EnumBuilder<IosAppEventsController::Status>& values) {
  using enum IosAppEventsController::Status;
  values.Values<FIRSTBOOT, ACTIVE, BACKGROUND, WILLGOBACKGROUND, WILLGOFOREGROUND, MEMORYWARNING, UPDATEDSOURCE>();
}

class IosAppEventsController::StatusListener final : public PhoneListener {
 public:
  explicit StatusListener(IosAppEventsController* controller)
      : PhoneListener(Plugin), _statusReceived(Engine::Method<&IosAppEventsController::OnStatusReceived>(controller)) {
    Answer("NotifyStatus", &StatusListener::NotifyStatus);
  }

 private:
  void NotifyStatus(const std::string& message) { _statusReceived(message); }

  const Engine::Callback<void(const std::string&)> _statusReceived;
};

void IosAppEventsController::Describe(Engine::TypeBuilder<IosAppEventsController>& type) {
  type.Base<AppEventsController>();
}

void IosAppEventsController::OnAwake() {
  PhoneClass(Plugin).Call("QVEnjinAppEvents_Init", std::make_shared<StatusListener>(this));
}

void IosAppEventsController::OnStatusReceived(const std::string& message) {
  using enum Status;
  Status status{};
  // Upper-casing makes the match ignore case: "Active" is read as ACTIVE.
  if (!Engine::Type::Of<Status>().Read(&status, Engine::Json(Engine::ToUpper(message)))) {
    LogW("AppEvents", "Unknown application status " + message);
    return;
  }
  // This and the next status return before _previousStatus is updated, so a memory warning between
  // WILLGOBACKGROUND and ACTIVE does not hide the return.
  if (status == MEMORYWARNING) return Events->TriggerMemoryWarning();
  if (status == UPDATEDSOURCE) {
    const auto text = PhoneClass(Plugin).Call<std::string>("QVEnjinAppEvents_GetAppSource");
    if (AppSource source; AppSource::TryJson(text, source)) Events->TriggerAppSource(source);
    return;
  }
  const Status previous = std::exchange(_previousStatus, status);
  if (status == WILLGOBACKGROUND) Events->TriggerWillGoBackground();
  // FIRSTBOOT then ACTIVE raises nothing; WILLGOBACKGROUND, BACKGROUND, WILLGOFOREGROUND, ACTIVE
  // raises the event once, at the last step.
  if (status == ACTIVE && (previous == WILLGOFOREGROUND || previous == WILLGOBACKGROUND)) {
    Events->TriggerWasOnBackground();
  }
}

}  // namespace Veltrane
