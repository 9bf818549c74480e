#pragma once

#include "engine/frame/task.h"
#include "framework/backend/login/base_login_service.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

class IAdTrackingConsent;
class IAppEvents;
class IAppInfo;
class IDeviceInfo;
class IEventTracker;
class ILocalizationManager;
class INetworkInfo;
class IUserServiceInternal;
class UserServiceClient;

/// Logs in at the backend with the device's own id and token. The answer brings the session, the server's time and the
/// game data. Where the error preprocessor allows it, a failed login goes on with the saved data.
class LoginService final : public BaseLoginService, public IDisposable {
 public:
  static constexpr const char* EventNameLoading = "game.loading";
  static constexpr const char* EventNameLogin = "game.login";
  static constexpr int DefaultMaxSecurityTokenErrorRetries = 5;
  static constexpr float DefaultTimeout = 120;

  static void Describe(Engine::TypeBuilder<LoginService>& type);

  /// How often a user who never registered tries a new id when the backend says that the id has another token.
  int SecurityTokenErrorRetries = DefaultMaxSecurityTokenErrorRetries;
  float Timeout = DefaultTimeout;  // seconds

  void Login(ErrorDelegate callback) override;
  void SetLinkState(Rpc::User_Link_Type type) override { _linkType = type; }
  void Dispose() override;

  void AddDataListener(ILoginDataListener* listener) { _dataListeners.Add(listener); }
  void AddUserListener(ILoginUserListener* listener) { _userListeners.Add(listener); }
  void AddRequestListener(ILoginRequestListener* listener) { _requestListeners.Add(listener); }

 private:
  void Init();
  void GameWillRestart();
  void CancelLogin();

  Engine::Task<> DoLogin(ErrorDelegate callback);
  Rpc::User_Login_Request CreateRequest() const;
  void OnLoginResponse(const Rpc::User_Login_Response& response, const ErrorDelegate& callback);
  Error OnNewLocalUser(const Rpc::User_Login_Response& response);
  void OnGenericDataReceived(const Rpc::User_Login_GenericData& data);
  void OnLoginResponseError(const Rpc::Error& error, const ErrorDelegate& callback);
  void OnLoginEnd(const Error& outcome, const ErrorDelegate& callback);

  UserServiceClient* _userServiceClient = nullptr;
  IUserServiceInternal* _userService = nullptr;
  IAppEvents* _appEvents = nullptr;
  IAdTrackingConsent* _adTrackingConsent = nullptr;
  // Optional
  IEventTracker* _eventTracker = nullptr;
  ILoginErrorPreprocessor* _loginErrorPreprocessor = nullptr;
  IDeviceInfo* _deviceInfo = nullptr;
  INetworkInfo* _networkInfo = nullptr;
  IAppInfo* _appInfo = nullptr;
  ILocalizationManager* _localization = nullptr;
  ILoginMarketingConfigurer* _marketingConfigurer = nullptr;

  int _availableSecurityTokenErrorRetries = 0;
  Rpc::User_Link_Type _linkType{};
  Engine::CancellationSource _cancellationTokenSource;
  UniqueList<ILoginDataListener> _dataListeners;
  UniqueList<ILoginUserListener> _userListeners;
  UniqueList<ILoginRequestListener> _requestListeners;
};

}  // namespace Veltrane
