#pragma once

#include "engine/object/type.h"
#include "framework/backend/consent/tracking/alert_question.h"

namespace Veltrane {

class Localization;
class LocalizeTextKey;

/// Text keys from the backend.
struct ExplanationData {
  std::string Description;  // empty: no explanation
  std::string ConfirmButton;
  std::string DeclineButton;  // empty: no such button
};

/// Explains why the platform is about to ask.
class IAdTrackingServiceDelegate {
 public:
  virtual ~IAdTrackingServiceDelegate() = default;
  /// True to go on to the platform's prompt.
  virtual Engine::Task<bool> ShowExplanation(ExplanationData data, Engine::CancellationToken token) = 0;
};

class DefaultAdTrackingServiceDelegate final : public Engine::Object, public IAdTrackingServiceDelegate {
 public:
  static void Describe(Engine::TypeBuilder<DefaultAdTrackingServiceDelegate>& type);
  Engine::Task<bool> ShowExplanation(ExplanationData data, Engine::CancellationToken token) override;

 private:
  /// The default text when the table lacks the backend's key.
  std::string GetLocalizedText(const std::string& remoteKey, const LocalizeTextKey& defaultKey) const;

  IAlertView* _alertView = nullptr;
  Localization* _localization = nullptr;
  AlertQuestion _question;
};

}  // namespace Veltrane
