#include "framework/backend/login/server/login_service.h"

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "framework/backend/consent/ad_tracking_consent.h"
#include "framework/backend/events/event_tracker.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/protocol/timestamp_extensions.h"
#include "framework/backend/rpc/service_clients.h"
#include "framework/backend/user/user.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/platform/hardware/app_info.h"
#include "framework/platform/hardware/device_info.h"
#include "framework/platform/hardware/network_info.h"
#include "framework/platform/locale/contracts.h"
#include "framework/util/time/time_utils.h"

namespace Veltrane {

namespace {

/// A time before 1970 or after the year 9000 counts as none: the game's clocks could not go on from it.
bool HasServerTime(const Rpc::User_Login_GenericData& data) {
  constexpr std::int64_t kYear9001 = 221'876'928'000;
  return data.has_server_ts() && data.server_ts().seconds() >= 0 && data.server_ts().seconds() < kYear9001 &&
         TimestampExtensions::IsValid(data.server_ts());
}

}  // namespace

void LoginService::Describe(Engine::TypeBuilder<LoginService>& type) {
  type.Base<BaseLoginService>()
      .Required(&LoginService::_userServiceClient)
      .Required(&LoginService::_userService)
      .Required(&LoginService::_appEvents)
      .Required(&LoginService::_adTrackingConsent)
      .Optional(&LoginService::_eventTracker)
      .Optional(&LoginService::_loginErrorPreprocessor)
      .Optional(&LoginService::_deviceInfo)
      .Optional(&LoginService::_networkInfo)
      .Optional(&LoginService::_appInfo)
      .Optional(&LoginService::_localization)
      .Optional(&LoginService::_marketingConfigurer)
      .Initializer(&LoginService::Init);
}

void LoginService::Init() {
  _appEvents->GameWillRestart().Add(AppMoment::EndSession, Engine::Method<&LoginService::GameWillRestart>(this));
}

void LoginService::Dispose() {
  CancelLogin();
  if (_appEvents) _appEvents->GameWillRestart().Remove(Engine::Method<&LoginService::GameWillRestart>(this));
}

void LoginService::GameWillRestart() {
  CancelLogin();
  _userService->ClearUser();
}

void LoginService::CancelLogin() {
  std::exchange(_cancellationTokenSource, {}).Cancel();
}

void LoginService::Login(ErrorDelegate callback) {
  _availableSecurityTokenErrorRetries = SecurityTokenErrorRetries;
  if (_eventTracker) _eventTracker->TrackSystemEvent(EventNameLoading);
  if (_loginErrorPreprocessor) _loginErrorPreprocessor->Reset();
  (void)DoLogin(std::move(callback));
}

Engine::Task<> LoginService::DoLogin(ErrorDelegate callback) {
  CancelLogin();
  const Engine::CancellationToken token = _cancellationTokenSource.Token();
  Rpc::User_Login_Response response;
  std::optional<Rpc::Error> error;
  try {
    const Rpc::User_Login_Request request = CreateRequest();
    const CallOptions options{.Timeout = Timeout, .Token = token, .ResetBackoff = true};
    Notify(_requestListeners, &ILoginRequestListener::OnLoginRequest);
    response = co_await _userServiceClient->LoginAsync(request, options);
  } catch (const RpcException& failure) {
    if (!token.IsCancelled()) RpcExceptionExtensions::LogAsWarning(failure, "Login");
    error = RpcExceptionExtensions::GetError(failure);
  } catch (const std::exception& failure) {  // the loading screen waits for an outcome
    LogX(failure);
    error = ErrorExtensions::CreateRPCError(failure.what());
  }
  // Only our own cancellation is silent; one that the server sent is a failure like any other.
  if (token.IsCancelled()) co_return;
  RunGuarded([&] { error ? OnLoginResponseError(*error, callback) : OnLoginResponse(response, callback); });
}

Rpc::User_Login_Request LoginService::CreateRequest() const {
  Rpc::User_Login_Request request;
  *request.mutable_ts() = TimestampExtensions::Now();
  request.set_user_id(_userService->UserId());
  request.set_security_token(_userService->SecurityToken());
  request.set_link_type(_linkType);
  if (_appInfo) {
    request.set_client_app_id(_appInfo->Id());
    request.set_client_version(_appInfo->ShortVersion());
    request.set_client_build(_appInfo->Version());
  }
  if (_localization) request.set_client_language(_localization->CurrentLanguage());
  if (_deviceInfo) {
    request.set_platform(_deviceInfo->Platform());
    request.set_device(_deviceInfo->String());
    request.set_device_uid(_deviceInfo->Uid());
    request.set_device_os(_deviceInfo->PlatformVersion());
    request.set_device_language(_deviceInfo->Language());
    request.set_device_ad_id(_deviceInfo->AdvertisingId());
    request.set_device_ad_id_enabled(_deviceInfo->AdvertisingIdEnabled());
    request.set_device_rooted(_deviceInfo->Rooted());
    request.set_device_vendor_id(_deviceInfo->VendorId());
  }
  if (_networkInfo) request.set_network_connection(Engine::ToText(_networkInfo->Connectivity()));
  request.set_ad_tracking_status(ToWireForm(_adTrackingConsent->Status()));
  auto& marketingIds = *request.mutable_marketing_ids();
  if (_marketingConfigurer) RunGuarded([&] { _marketingConfigurer->ConfigureLoginMarketing(marketingIds); });
  return request;
}

void LoginService::OnLoginResponse(const Rpc::User_Login_Response& response, const ErrorDelegate& callback) {
  const Error outcome = OnNewLocalUser(response);
  Notify(_requestListeners, &ILoginRequestListener::OnLoginResponse, outcome);
  if (!outcome.HasError() && _eventTracker) _eventTracker->TrackSystemEvent(EventNameLogin);
  OnLoginEnd(outcome, callback);
}

Error LoginService::OnNewLocalUser(const Rpc::User_Login_Response& response) {
  const auto& data = response.generic_data();
  if (data.user().user_id() == 0 || !HasServerTime(data)) {
    const Error corrupted = ProcessGameDataParseResult(GameDataParseResult::ParseError);
    NotifyError(corrupted);
    return corrupted;
  }
  OnGenericDataReceived(data);
  const Error outcome =
      LoadGameData([&](IGameDataLoader& loader) { return loader.LoadRemote(response.game_data().data()); });
  if (outcome.HasError()) return outcome;
  _userService->SetUserHasRegistered(true);
  Notify(_userListeners, &ILoginUserListener::OnNewLocalUser, *_userService->User());
  return outcome;
}

void LoginService::OnGenericDataReceived(const Rpc::User_Login_GenericData& data) {
  _userService->SetUserId(data.user().user_id());
  _userService->LoadLocalUser(data.user(), data.terms_of_service().data());
  RunGuarded([&] { TimeUtils::SetOffset(TimestampExtensions::ToDateTime(data.server_ts()) - DateTime::UtcNow()); });
  Notify(_dataListeners, &ILoginDataListener::OnNewGenericData, data);
}

void LoginService::OnLoginResponseError(const Rpc::Error& error, const ErrorDelegate& callback) {
  const bool isIdTaken = error.has_invalid_security_token_error() && !_userService->UserHasRegistered();
  if (isIdTaken && --_availableSecurityTokenErrorRetries >= 0) {
    _userService->ClearStoredUser();
    return (void)DoLogin(callback);
  }
  const auto reported =
      _loginErrorPreprocessor ? _loginErrorPreprocessor->ProcessError(error) : std::make_unique<Rpc::Error>(error);
  if (!reported) {
    _userService->ClearUser();  // the session of a login that was retried is over
    return OnLoginEnd(LoadGameData(&IGameDataLoader::LoadLocal), callback);
  }
  const Error outcome = ErrorExtensions::ToError(*reported);
  NotifyError(outcome);
  OnLoginEnd(outcome, callback);
}

void LoginService::OnLoginEnd(const Error& outcome, const ErrorDelegate& callback) {
  if (!outcome.HasError()) _linkType = Rpc::User_Link::NONE;
  callback(&outcome);
}

}  // namespace Veltrane
