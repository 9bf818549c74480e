/*
 * Runs the consent flow for ad tracking at the moment the login picks. OnNewGenericData turns the
 * login's text into a mode and stores the explanation; a game event or the processed age popup
 * then leads to OnDisplayEvent, which starts Trigger. Trigger shows the explanation, then the
 * platform's prompt, and reports the resulting status to the backend. Stop ends this on restart
 * and disposal by disabling the mode and releasing the cancellation source.
 */
#include "framework/backend/consent/tracking/ad_tracking_service.h"

#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/rpc/grpc_request_context.h"
#include "framework/backend/rpc/service_clients.h"
#include "framework/backend/user/user.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/util/update/cancellation_token_utils.h"
#include "framework/util/update/fire_and_forget.h"

namespace Veltrane {

using Engine::Method;

void AdTrackingService::Describe(Engine::TypeBuilder<AdTrackingService>& type) {
  type.Required(&AdTrackingService::_appEvents)
      .Required(&AdTrackingService::_grpcRequestContext)
      .Required(&AdTrackingService::_adTrackingConsent)
      .Required(&AdTrackingService::_eventTracker)
      .Required(&AdTrackingService::_legalAgreementServiceClient)
      .Optional(&AdTrackingService::_userAgreementService)
      .Optional(&AdTrackingService::_userService)
      .Optional(&AdTrackingService::_delegate)
      .Initializer(&AdTrackingService::Init);
}

void AdTrackingService::Init() {
  _appEvents->GameWillRestart().Add(Method<&AdTrackingService::Stop>(this));
}

void AdTrackingService::Dispose() {
  // Must precede Stop, which uses _appEvents unchecked through SetMode.
  if (!_appEvents) return;
  Stop();
  _appEvents->GameWillRestart().Remove(Method<&AdTrackingService::Stop>(this));
}

void AdTrackingService::Stop() {
  SetMode(AdTrackingMode::Disabled);
  CancellationTokenUtils::Release(_tokenSource);
}

void AdTrackingService::OnNewGenericData(const Rpc::User_Login_GenericData& data) {
  // Without a platform prompt there is nothing to ask, whatever the login says.
  if (_adTrackingConsent->Status() == StatusType::NotApplicable) return SetMode(AdTrackingMode::Disabled);
  const auto& setup = data.terms_of_service().data().ad_tracking_consent();
  SetMode(ChooseMode(setup.display()));
  _explanationData = {setup.explanation(), setup.confirm_button(), setup.decline_button()};
}

AdTrackingMode AdTrackingService::ChooseMode(const std::string& display) const {
  using enum AdTrackingMode;
  if (display == "game_loaded") return GameLoaded;
  if (display == "main_tutorial") {
    if (!_userService) LogE(LogTag, "User Service is needed by the AdTrackingService, but is not available");
    // Only a known new user waits for the tutorial; a returning player, or a missing user service,
    // falls back to the loaded game.
    return _userService && _userService->User()->IsNewUser ? MainTutorial : GameLoaded;
  }
  if (display == "user_agreement") {
    if (!_userAgreementService) {
      LogE(LogTag, "AdTracking was configured for User Agreement step, but User Agreement Service is not available");
    }
    // That service is bound first, so it has seen this login already.
    return _userAgreementService && _userAgreementService->DisplayPopup() ? UserAgreement : GameLoaded;
  }
  // Empty text turns the flow off. Other text that matches none of the names above gives Manual,
  // in which no event is registered and the flow waits for a direct call of Trigger.
  return display.empty() ? Disabled : Manual;
}

void AdTrackingService::SetMode(AdTrackingMode mode) {
  // Handlers of the former mode go first, so repeated logins don't leave several registered and
  // the flow starts once per event.
  UnregisterDisplayEvents();
  _mode = mode;
  const Engine::Action display = Method<&AdTrackingService::OnDisplayEvent>(this);
  if (mode == AdTrackingMode::GameLoaded) _appEvents->GameWasLoaded().Add(display);
  if (mode == AdTrackingMode::MainTutorial) _appEvents->MainTutorialFinished().Add(display);
}

void AdTrackingService::UnregisterDisplayEvents() {
  _appEvents->GameWasLoaded().Remove(Method<&AdTrackingService::OnDisplayEvent>(this));
  _appEvents->MainTutorialFinished().Remove(Method<&AdTrackingService::OnDisplayEvent>(this));
}

void AdTrackingService::OnUserAgreementProcessed() {
  // SetMode registers no game event for this mode; this call is its trigger. In the other modes
  // the age popup has no effect here.
  if (_mode == AdTrackingMode::UserAgreement) OnDisplayEvent();
}

void AdTrackingService::OnDisplayEvent() {
  // Taken off before the flow starts, so a later event of the same session doesn't ask again.
  UnregisterDisplayEvents();
  CancellationTokenUtils::Refresh(_tokenSource);
  FireAndForget(Trigger(_explanationData, _tokenSource->Token()));
}

Engine::Task<bool> AdTrackingService::Trigger(ExplanationData explanation, Engine::CancellationToken token) {
  // An empty description means no explanation, and the prompt comes directly. With a description,
  // the prompt depends on the player's answer; if there is no delegate to show it, both steps are
  // skipped and just the status is reported.
  bool showsPrompt = explanation.Description.empty();
  if (!showsPrompt && _delegate) {
    TrackEvent(EventNameExplanationShown);
    const Engine::Task<bool> answer = _delegate->ShowExplanation(explanation, token);
    showsPrompt = co_await answer;
    // Cancellation is thrown and not returned, because false already means that the backend could
    // not be told.
    if (token.IsCancelled()) throw Engine::TaskCancelled();
    TrackEvent(EventNameExplanationDismissed, showsPrompt);
  }
  if (showsPrompt) {
    TrackEvent(EventNameRealShown);
    co_await _adTrackingConsent->Request(token);
    if (token.IsCancelled()) throw Engine::TaskCancelled();
    // The result is true for Authorized alone; Denied and Restricted both count as false.
    TrackEvent(EventNameRealDismissed, _adTrackingConsent->Status() == StatusType::Authorized);
  }
  // Reached without the prompt, too, so the backend also learns the status of a player who
  // declined the explanation.
  co_return co_await UpdateBackend(_adTrackingConsent->Status(), token);
}

Engine::Task<bool> AdTrackingService::UpdateBackend(StatusType status, Engine::CancellationToken token) {
  Rpc::TermsOfService_AdTracking_Request request;
  *request.mutable_context() = _grpcRequestContext->Create();
  request.set_ad_tracking_status(ToWireForm(status));
  const CallOptions options{.Token = token};
  try {
    co_await _legalAgreementServiceClient->AdTrackingAsync(request, options);
    co_return true;
  } catch (const RpcException& failure) {
    // A cancelled call isn't worth a warning, but still yields false. Exceptions other than
    // RpcException pass through to the caller.
    if (!token.IsCancelled()) RpcExceptionExtensions::LogAsWarning(failure, "AdTracking");
    co_return false;
  }
}

void AdTrackingService::TrackEvent(const char* name, std::optional<bool> result) {
  // Reads the status at the time of the event, so the shown and dismissed events of one prompt can
  // differ, for example "notdetermined" and then "authorized".
  AttrDic data{{AttrKeyAdTrackingStatus, ToWireForm(_adTrackingConsent->Status())}};
  // The shown events pass no result, and the attribute is then left out instead of being sent as
  // false.
  if (result) data.Set("result", *result);
  _eventTracker->TrackSystemEvent(name, data);
}

}  // namespace Veltrane
