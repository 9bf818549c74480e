#pragma once

#include "framework/backend/consent/ad_tracking_consent.h"
#include "framework/backend/consent/tracking/alert_question.h"

namespace Veltrane {

/// Simulates the platform's prompt with an alert, and keeps the answer in the preferences.
class EnjinAdTrackingConsent final : public BaseAdTrackingConsent {
 public:
  static constexpr const char* PreferenceKey = "EnjinAdTrackingConsent";

  static void Describe(Engine::TypeBuilder<EnjinAdTrackingConsent>& type);

  StatusType Status() const override { return _status; }
  Engine::Task<> Request(Engine::CancellationToken token = {}) override;

  // For tools
  void SetStatus(StatusType status);
  void ResetStatus();

 private:
  void Init();

  IAlertView* _alert = nullptr;
  StatusType _status = StatusType::NotDetermined;
  AlertQuestion _question;
};

/// The system's own prompt. It comes only once: after a refusal an alert leads to the system's settings.
/// On other platforms than iOS it is NotApplicable.
class AppleAdTrackingConsent final : public BaseAdTrackingConsent {
 public:
  static constexpr const char* BridgeClassName = "ios.AdTrackingConsentBridge";
  static constexpr const char* ListenerInterface = "ios.AdTrackingConsentListener";  // onResult(status)

  static void Describe(Engine::TypeBuilder<AppleAdTrackingConsent>& type);

  StatusType Status() const override;
  Engine::Task<> Request(Engine::CancellationToken token = {}) override;

 private:
  Engine::Task<> RequestConsent(Engine::CancellationToken token);
  Engine::Task<> ShowSettingsAlert(Engine::CancellationToken token);

  IAlertView* _alert = nullptr;
  AlertQuestion _question;
};

}  // namespace Veltrane
