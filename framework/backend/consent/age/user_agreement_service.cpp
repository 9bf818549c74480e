/*
 * Carries the player's age from a login's demand to the backend's answer. The login data sets
 * _displayPopup, the game's events then start Trigger, and an accepted age goes to the user
 * service before SendAge sends it. The user service holds the age until it is answered, so a later
 * session can pick it up from there. Popup and sending have a cancellation source each, and a
 * result that comes after its token was cancelled is dropped. Login data must arrive before the
 * game events, because _displayPopup starts as false.
 */
#include "framework/backend/consent/age/user_agreement_service.h"

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "QV/Rpc/Tarquil/legal_agreement_service.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/rpc/grpc_request_context.h"
#include "framework/backend/rpc/service_clients.h"
#include "framework/backend/user/user.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/platform/hardware/device_info.h"
#include "framework/util/update/cancellation_token_utils.h"
#include "framework/util/update/fire_and_forget.h"
#include "framework/util/update/routines/coroutine_runner_extensions.h"

namespace Veltrane {

using Engine::Method;

void UserAgreementService::Describe(Engine::TypeBuilder<UserAgreementService>& type) {
  // All but the event tracker are required, so Init and the flow use them unchecked, while Trigger
  // tests the tracker for null.
  type.Required(&UserAgreementService::_grpcRequestContext)
      .Required(&UserAgreementService::_legalAgreementServiceClient)
      .Required(&UserAgreementService::_userService)
      .Required(&UserAgreementService::_appEvents)
      .Required(&UserAgreementService::_deviceInfo)
      .Required(&UserAgreementService::_coroutineRunner)
      .Required(&UserAgreementService::_delegate)
      .Optional(&UserAgreementService::_eventTracker)
      .Initializer(&UserAgreementService::Init);
}

void UserAgreementService::Init() {
  _appEvents->GameWasLoaded().Add(Method<&UserAgreementService::OnGameLoaded>(this));
  _appEvents->MainTutorialFinished().Add(Method<&UserAgreementService::OnMainTutorialFinished>(this));
  _appEvents->GameWillRestart().Add(Method<&UserAgreementService::OnGameWillRestart>(this));
}

void UserAgreementService::Dispose() {
  CancellationTokenUtils::Release(_tokenSource);
  CancellationTokenUtils::Release(_sending);
  // _appEvents is null when the object is disposed without having been injected; then no handlers
  // were added either.
  if (!_appEvents) return;
  _appEvents->GameWasLoaded().Remove(Method<&UserAgreementService::OnGameLoaded>(this));
  _appEvents->MainTutorialFinished().Remove(Method<&UserAgreementService::OnMainTutorialFinished>(this));
  _appEvents->GameWillRestart().Remove(Method<&UserAgreementService::OnGameWillRestart>(this));
}

void UserAgreementService::OnNewGenericData(const Rpc::User_Login_GenericData& data) {
  const auto& config = data.terms_of_service().config();
  _displayPopup = config.display();
  _popupConfig = {config.skippable(), config.default_age()};
}

bool UserAgreementService::DisplayPopup() const {
  return _displayPopup && !_userService->UnansweredAge();  // one that was given is sent, not asked for again
}

void UserAgreementService::OnGameLoaded() {
  // An age left over from an earlier session is sent without a popup, and DisplayPopup is false
  // while it is pending.
  if (_userService->UnansweredAge()) FireAndForget(SendAge());
  // With no popup due, listeners are told at once, so they don't wait for an answer that won't
  // come.
  if (!DisplayPopup()) return NotifyListeners();
  // A new user is left for OnMainTutorialFinished.
  if (!_userService->User()->IsNewUser) OnDisplayEvent();
}

void UserAgreementService::OnMainTutorialFinished() {
  if (DisplayPopup()) OnDisplayEvent();
}

void UserAgreementService::OnGameWillRestart() {
  _displayPopup = false;  // the next login decides anew
  CancellationTokenUtils::Release(_tokenSource);
  CancellationTokenUtils::Release(_sending);
}

void UserAgreementService::OnDisplayEvent() {
  if (_userService->SessionId() == 0) return;  // offline after a retried login: the next one asks again
  CancellationTokenUtils::Refresh(_tokenSource);
  FireAndForget(Trigger(_popupConfig, _tokenSource->Token()));
}

Engine::Task<> UserAgreementService::Trigger(UserAgreementPopupConfig config, Engine::CancellationToken token) {
  if (_eventTracker) _eventTracker->TrackSystemEvent("terms_of_service.popup_shown");
  const UserAgreementPopupResult result = co_await _delegate->ShowPopup(config, token);
  // A cancelled popup neither clears _displayPopup nor tells the listeners.
  if (token.IsCancelled()) co_return;
  _displayPopup = false;
  if (result.Accepted) {
    // Has to come before SendAge, which reads the age back from the user service.
    _userService->GiveAge(result.Age);
    FireAndForget(SendAge());
  }
  // Closing the popup without accepting also counts as processed; no age is stored then.
  NotifyListeners();
}

Engine::Task<> UserAgreementService::SendAge() {
  CancellationTokenUtils::Refresh(_sending);
  // Keeps this attempt's own token, so the checks after the wait still concern this attempt when
  // _sending has been replaced meanwhile.
  const CallOptions options{.Token = _sending->Token()};
  Rpc::LegalAgreement_Request request;
  *request.mutable_context() = _grpcRequestContext->Create();
  // Throws if no age is pending, so callers must make sure that there is one.
  request.set_age(_userService->UnansweredAge().value());
  request.set_user_id(_userService->UserId());
  request.set_country(_deviceInfo->Country());
  try {
    const Rpc::LegalAgreement_Response response = co_await _legalAgreementServiceClient->SendAsync(request, options);
    if (options.Token.IsCancelled()) co_return;
    // Cleared before the user service takes the answer: without a pending age, DisplayPopup
    // depends on this flag alone and would ask again.
    _displayPopup = false;
    _userService->OnAgeAnswered(response);
  } catch (const RpcException& failure) {
    if (!options.Token.IsCancelled()) OnAgeFailed(failure);
  }
}

void UserAgreementService::OnAgeFailed(const RpcException& failure) {
  const Rpc::Error error = RpcExceptionExtensions::GetError(failure);
  if (error.has_offline_mode_error()) return;  // the next login sends it
  RpcExceptionExtensions::LogAsWarning(failure, "Send");
  if (error.has_unavailable_error() || error.has_timeout_error()) {
    // The token is that of the failed attempt, so a restart or newer attempt that cancels it also
    // stops this repeat. Otherwise the age goes out again after 30 seconds, and each further
    // failure of this kind schedules another try.
    const auto sendAgain = [this, token = _sending->Token()] {
      if (!token.IsCancelled()) FireAndForget(SendAge());
    };
    ActionDelayerWithRealSeconds(*_coroutineRunner, Engine::Tied(this, sendAgain), SendAgainDelay);
  } else if (IsRefusal(error, failure.StatusCode) && !_tokenSource) {
    // It refuses the age of an earlier session, and this login asks for another or for none.
    _displayPopup ? OnDisplayEvent() : _userService->OnAgeAnswered({});
  }
}

}  // namespace Veltrane
