#pragma once

#include <memory>

#include "framework/backend/protocol/messages.h"
#include "framework/util/error/error_delegate.h"

namespace Veltrane {

class LocalUser;

/// Begins a session and loads the game data. The listeners below take part by being bound under their interface.
class ILoginService {
 public:
  virtual ~ILoginService() = default;
  /// A second call supersedes the first, whose callback is then never called.
  virtual void Login(ErrorDelegate callback) = 0;
};

class ILoginServiceInternal : public virtual ILoginService {
 public:
  /// The next login tells the backend of this change of account.
  virtual void SetLinkState(Rpc::User_Link_Type type) = 0;
};

class ILoginRequestListener {
 public:
  virtual ~ILoginRequestListener() = default;
  /// Before every call.
  virtual void OnLoginRequest() = 0;
  /// After a response was applied, with how that went.
  virtual void OnLoginResponse(const Error& err) = 0;
};

class ILoginErrorListener {
 public:
  virtual ~ILoginErrorListener() = default;
  /// Once for each failed login, before its callback. ErrorExtensions::RpcError tells the kind.
  virtual void OnLoginError(const Error& err) = 0;
};

class ILoginDataListener {
 public:
  virtual ~ILoginDataListener() = default;
  /// For every response, once the local user and the clock are set and before the game data is loaded.
  virtual void OnNewGenericData(const Rpc::User_Login_GenericData& data) = 0;
};

class ILoginUserListener {
 public:
  virtual ~ILoginUserListener() = default;
  /// After a successful login at the backend.
  virtual void OnNewLocalUser(LocalUser& user) = 0;
};

/// May turn a failed login into an offline session.
class ILoginErrorPreprocessor {
 public:
  virtual ~ILoginErrorPreprocessor() = default;
  /// At the start of every login.
  virtual void Reset() = 0;
  /// The error to report; null to go on with the saved data.
  virtual std::unique_ptr<Rpc::Error> ProcessError(const Rpc::Error& error) = 0;
};

class ILoginMarketingConfigurer {
 public:
  virtual ~ILoginMarketingConfigurer() = default;
  virtual void ConfigureLoginMarketing(Rpc::User_Login_Request_MarketingIds& data) = 0;
};

}  // namespace Veltrane
