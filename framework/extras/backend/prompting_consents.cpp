/*
 * Asks the player for permission to track, in two ways: one class plays the system's prompt with
 * an alert and remembers the answer in the preferences, the other talks to an iOS bridge. Both
 * express the result as a StatusType and tell their listeners after an answer. On iOS the current
 * status picks the path: undetermined leads to the prompt, denied or restricted to an alert that
 * can open the settings, and otherwise nothing is asked.
 */
#include "framework/extras/backend/prompting_consents.h"

#include "engine/device/device.h"
#include "engine/files/preferences.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "framework/ui/alert/alert_view.h"
#include "framework/util/log/guarded.h"
#include "framework/util/phone/main_thread_listener.h"

namespace Veltrane {

namespace {

// Relies on NotApplicable being the lowest and Authorized the highest value of the enum. A number
// outside that range becomes NotDetermined, so an unknown value leads to a new question and not to
// a refusal.
StatusType ToStatus(int value) {
  const auto status = static_cast<StatusType>(value);
  return status >= StatusType::NotApplicable && status <= StatusType::Authorized ? status : StatusType::NotDetermined;
}

/// The system shows one prompt at a time, whoever asks.
struct SystemPrompt : Engine::Object {
  // Held by the current loop and not by a consent object, so that several consent objects share
  // it. A finished task means the prompt is free, and a default one has to count as finished for
  // the first request to pass.
  Engine::Task<int> Answer;
};

}  // namespace

void EnjinAdTrackingConsent::Describe(Engine::TypeBuilder<EnjinAdTrackingConsent>& type) {
  type.Required(&EnjinAdTrackingConsent::_alert).Initializer(&EnjinAdTrackingConsent::Init);
}

void EnjinAdTrackingConsent::Init() {
  _status = ToStatus(Engine::Preferences::Get().Integer(PreferenceKey));
}

void EnjinAdTrackingConsent::SetStatus(StatusType status) {
  _status = status;
  Engine::Preferences::Get().SetInteger(PreferenceKey, static_cast<int>(status));
}

void EnjinAdTrackingConsent::ResetStatus() {
  _status = StatusType::NotDetermined;
  Engine::Preferences::Get().Delete(PreferenceKey);
}

Engine::Task<> EnjinAdTrackingConsent::Request(Engine::CancellationToken token) {
  // A second request while the alert is open fails here, before the status or the preferences
  // change.
  if (_question.IsOpen()) throw std::logic_error(AlertQuestion::BusyMessage);
  const bool isFirst = _status == StatusType::NotDetermined;
  const Engine::Task<int> answer =
      _question.Ask(*_alert, "IDFA", isFirst ? "Please allow tracking" : "Please change your tracking setting",
                    {isFirst ? "Deny" : "Cancel", isFirst ? "Allow" : "Settings"}, token);
  const int button = co_await answer;
  // Button 1 is the second label, "Allow" or "Settings"; any other answer is saved as a refusal.
  // The status is stored before the listeners are told, so one that reads Status() sees the new
  // value.
  SetStatus(button == 1 ? StatusType::Authorized : StatusType::Denied);
  RunGuarded([&] { NotifyListeners(_status); });
}

void AppleAdTrackingConsent::Describe(Engine::TypeBuilder<AppleAdTrackingConsent>& type) {
  type.Required(&AppleAdTrackingConsent::_alert);
}

StatusType AppleAdTrackingConsent::Status() const {
  // The platform is tested first because the bridge class is meant for iOS. The status is read
  // from the bridge each time, so a change made in the system's settings shows at the next call.
  if (Engine::Device::Get().Platform != Engine::Platform::iPhone) return StatusType::NotApplicable;
  return ToStatus(PhoneClass(BridgeClassName).Call<int>("QVEnjinAdTrackingConsentGetStatus"));
}

Engine::Task<> AppleAdTrackingConsent::Request(Engine::CancellationToken token) {
  const StatusType status = Status();
  if (status == StatusType::Restricted || status == StatusType::Denied) return ShowSettingsAlert(token);
  // Authorized and NotApplicable get a finished task, and the listeners are not notified.
  return status == StatusType::NotDetermined ? RequestConsent(token) : Engine::Task<>::FromResult();
}

Engine::Task<> AppleAdTrackingConsent::RequestConsent(Engine::CancellationToken token) {
  auto& prompt = Engine::Loop::Current().Part<SystemPrompt>();
  if (!prompt.Answer.IsDone()) throw std::logic_error(AlertQuestion::BusyMessage);
  const Engine::TaskSource<int> answer;
  const auto listener = std::make_shared<MainThreadListener>(ListenerInterface);
  // The source is captured by copy, and its copies share one result, so the listener can complete
  // the task awaited below.
  listener->On<int>("onResult", [answer](int status) { answer.SetResult(status); });
  PhoneClass(BridgeClassName).Call("QVEnjinAdTrackingConsentRequest", listener);
  // Stored only after the bridge call, so a call that throws does not leave the prompt marked as
  // busy.
  prompt.Answer = answer.Task();
  // Cancelling completes the same source, so the wait below ends without an answer from the
  // system.
  token.Register([answer] { answer.SetCancelled(); });
  const int status = co_await answer.Task();
  NotifyListeners(ToStatus(status));
}

Engine::Task<> AppleAdTrackingConsent::ShowSettingsAlert(Engine::CancellationToken token) {
  const Engine::Task<int> answer =
      _question.Ask(*_alert, LocalizeTextKey("ad_tracking.title", "Allow tracking").Localize(),
                    LocalizeTextKey("ad_tracking.body", "Please go to the app settings to allow tracking.").Localize(),
                    {LocalizeTextKey("ad_tracking.negative", "Cancel").Localize(),
                     LocalizeTextKey("ad_tracking.positive", "Settings").Localize()},
                    token);
  const int button = co_await answer;
  // Any button but the second ends the request: the settings stay closed and the listeners hear
  // nothing.
  if (button != 1) co_return;
  PhoneClass(BridgeClassName).Call("QVEnjinAdTrackingConsentOpenSettings");
  NotifyListeners(Status());
}

}  // namespace Veltrane
