#pragma once

#include "framework/backend/consent/ad_tracking_consent.h"
#include "framework/backend/consent/age/contracts.h"
#include "framework/backend/consent/tracking/ad_tracking_service_delegate.h"
#include "framework/backend/login/contracts.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

class IAppEvents;
class IEventTracker;
class IGRPCRequestContext;
class IUserService;
class LegalAgreementServiceClient;

/// When the player is asked.
enum class AdTrackingMode { Disabled, MainTutorial, GameLoaded, UserAgreement, Manual };

/// Asks for the consent to tracking at the moment that the login names: an explanation, then the platform's prompt.
/// The backend hears the outcome.
class AdTrackingService final : public Engine::Object,
                                public ILoginDataListener,
                                public IUserAgreementListener,
                                public IDisposable {
 public:
  static constexpr const char* LogTag = "AdTrackingService";
  static constexpr const char* AttrKeyAdTrackingStatus = "adtracking_status";
  static constexpr const char* EventNameExplanationShown = "adtracking_consent.explanation_shown";
  static constexpr const char* EventNameExplanationDismissed = "adtracking_consent.explanation_dismissed";
  static constexpr const char* EventNameRealShown = "adtracking_consent.real_shown";
  static constexpr const char* EventNameRealDismissed = "adtracking_consent.real_dismissed";

  static void Describe(Engine::TypeBuilder<AdTrackingService>& type);

  AdTrackingMode CurrentMode() const { return _mode; }
  /// Runs the flow now. False when the backend could not be told.
  Engine::Task<bool> Trigger(ExplanationData explanation, Engine::CancellationToken token);

  void OnNewGenericData(const Rpc::User_Login_GenericData& data) override;
  void OnUserAgreementProcessed() override;
  void Dispose() override;

 private:
  void Init();
  /// Ends the flow; the next login decides anew.
  void Stop();
  AdTrackingMode ChooseMode(const std::string& display) const;
  void SetMode(AdTrackingMode mode);
  void UnregisterDisplayEvents();
  void OnDisplayEvent();
  Engine::Task<bool> UpdateBackend(StatusType status, Engine::CancellationToken token);
  void TrackEvent(const char* name, std::optional<bool> result = std::nullopt);

  IAppEvents* _appEvents = nullptr;
  IGRPCRequestContext* _grpcRequestContext = nullptr;
  IAdTrackingConsent* _adTrackingConsent = nullptr;
  IEventTracker* _eventTracker = nullptr;
  LegalAgreementServiceClient* _legalAgreementServiceClient = nullptr;
  // Optional
  IUserAgreementService* _userAgreementService = nullptr;
  IUserService* _userService = nullptr;
  IAdTrackingServiceDelegate* _delegate = nullptr;

  AdTrackingMode _mode = AdTrackingMode::Disabled;
  ExplanationData _explanationData;
  std::optional<Engine::CancellationSource> _tokenSource;
};

}  // namespace Veltrane
