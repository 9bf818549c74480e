#pragma once

#include "engine/frame/routine.h"
#include "engine/object/type.h"
#include "framework/backend/linking/facebook/facebook.h"
#include "framework/backend/linking/facebook/facebook_sdk.h"

namespace Veltrane {

class ICoroutineRunner;

/// Works through the SDK. A login reads the player and the first page of friends, and raises StateChangeEvent at its end,
/// however it went.
class EnjinFacebook final : public BaseFacebook {
 public:
  /// Of failed dialogs, in the service's whole life.
  static constexpr int MaxLoginRetries = 3;
  static constexpr const char* AppUsersValue = "app_users";
  static constexpr const char* AppNonUsersValue = "app_non_users";

  static void Describe(Engine::TypeBuilder<EnjinFacebook>& type);

  bool IsAvailable() const override { return true; }
  bool IsConnected() const override { return _sdk->IsLoggedIn() && !_connecting && !_isUserUnknown; }
  bool IsConnecting() const override { return _connecting; }

  void SendAppRequest(FacebookAppRequest req, FacebookAppRequestDelegate cbk) override;
  void PostOnWallWithDialog(FacebookWallPost pub, FacebookWallPostDelegate cbk) override;
  void QueryGraph(FacebookGraphQuery req, FacebookGraphQueryDelegate cbk) override;
  void Login(ErrorDelegate cbk, bool withUi) override;
  void Logout(ErrorDelegate cbk) override;
  void LoadPhoto(const std::string& userId, FacebookPhotoDelegate cbk) override;
  bool HasPermissions(const FacebookPermissions& permissions) const override;
  void AskForPermissions(const FacebookPermissions& permissions, FacebookPermissionsDelegate cbk) override;
  void RefreshFriends(ErrorDelegate cbk) override;
  std::string AppId() const override { return _sdk->AppId(); }
  /// Throws std::logic_error.
  void SetAppId(const std::string& id) override;

 private:
  void DoLogin(const ErrorDelegate& cbk, bool withUi);
  void DidLogin(const Error& error, const ErrorDelegate& cbk);
  void GetLoginSessionInfo(const ErrorDelegate& cbk);
  void OnLoginEnd(const Error* error, const ErrorDelegate& cbk);
  Engine::Routine AwaitLogout(ErrorDelegate cbk);
  /// Friends are kept for one account only.
  void SetUser(std::optional<FacebookUser> user);
  std::string UserId() const { return _user ? _user->UserId : ""; }
  /// Asks for the fields of a FacebookUser.
  void GetUsers(const std::string& path, IFacebookSdk::Completion completion);

  IFacebookSdk* _sdk = nullptr;
  ICoroutineRunner* _runner = nullptr;
  bool _connecting = false;
  /// The SDK has a session whose player could not be read. It is kept, since the network may only have been away.
  bool _isUserUnknown = false;
  int _loginRetries = 0;
  FacebookPermissions _userPermissions;
};

}  // namespace Veltrane
