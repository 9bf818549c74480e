#pragma once

#include "engine/object/object.h"
#include "framework/backend/linking/contracts.h"
#include "framework/backend/linking/facebook/facebook_requests.h"

namespace Veltrane {

struct FacebookUser {
  std::string UserId;
  std::string Name;
  bool UsesApp = false;
  std::string AccessToken;  // only the player's own; it goes to the backend and into no log
  std::string PhotoUrl;     // empty for the default silhouette

  bool operator==(const FacebookUser& other) const { return UserId == other.UserId; }
  std::string ToString() const {
    return Engine::Format("[FacebookUser: UserId={0}, Name={1}, UsesApp={2}]", UserId, Name, UsesApp);
  }
};

/// Codes of Error.
struct FacebookErrors {
  static constexpr int LoginNeedsUI = 100;
  static constexpr int DialogCancelled = 101;
};

using FacebookPermissions = std::vector<std::string>;
using FacebookAppRequestDelegate = Engine::Callback<void(const FacebookAppRequest&, const Error*)>;
using FacebookWallPostDelegate = Engine::Callback<void(const FacebookWallPost&, const Error*)>;
using FacebookGraphQueryDelegate = Engine::Callback<void(const FacebookGraphQuery&, const Error*)>;
using FacebookPhotoDelegate = Engine::Callback<void(std::shared_ptr<Engine::Picture>, const Error*)>;
using FacebookPermissionsDelegate = Engine::Callback<void(const FacebookPermissions&, const Error*)>;
using FacebookFriendFilterDelegate = Engine::Callback<bool(const FacebookUser&)>;

/// The social network. A request comes back to its callback with the results filled in.
class IFacebook : public virtual ILoginStatus {
 public:
  virtual bool InitializedFriends() const = 0;
  virtual void SetInitializedFriends(bool initialized) = 0;
  /// With commas between them; of all friends without a filter.
  virtual std::string GetFriendsIds(const FacebookFriendFilterDelegate& includeFriend = {}) const = 0;

  virtual void SendAppRequest(FacebookAppRequest req, FacebookAppRequestDelegate cbk) = 0;
  virtual void PostOnWallWithDialog(FacebookWallPost pub, FacebookWallPostDelegate cbk) = 0;
  virtual void QueryGraph(FacebookGraphQuery req, FacebookGraphQueryDelegate cbk) = 0;
  /// Without the dialog only a stored session logs in.
  virtual void Login(ErrorDelegate cbk, bool withUi) = 0;
  virtual void Logout(ErrorDelegate cbk) = 0;
  virtual void LoadPhoto(const std::string& userId, FacebookPhotoDelegate cbk) = 0;
  virtual bool HasPermissions(const FacebookPermissions& permissions) const = 0;
  /// These only check: the granted ones come back, with an error when one is missing.
  virtual void AskForPermission(const std::string& permission, FacebookPermissionsDelegate cbk) = 0;
  virtual void AskForPermissions(const FacebookPermissions& permissions, FacebookPermissionsDelegate cbk) = 0;
  virtual void RefreshFriends(ErrorDelegate cbk) = 0;

  virtual std::string AppId() const = 0;
  virtual void SetAppId(const std::string& id) = 0;
  /// Null, or without an id, while nobody is logged in.
  virtual const FacebookUser* User() const = 0;
  virtual const std::vector<FacebookUser>& Friends() const = 0;
  virtual FacebookPermissions& LoginPermissions() = 0;
  /// In pixels.
  virtual std::uint32_t UserPhotoSize() const = 0;
  virtual void SetUserPhotoSize(std::uint32_t size) = 0;
};

class BaseFacebook : public Engine::Object, public IFacebook {
 public:
  Engine::Event<>& StateChangeEvent() override { return _stateChange; }
  bool InitializedFriends() const override { return _initializedFriends; }
  void SetInitializedFriends(bool initialized) override { _initializedFriends = initialized; }
  std::string GetFriendsIds(const FacebookFriendFilterDelegate& includeFriend = {}) const override {
    std::vector<std::string> ids;
    for (const FacebookUser& user : _friends) {
      if (!includeFriend || includeFriend(user)) ids.push_back(user.UserId);
    }
    return StringUtils::Join(ids, ",");
  }
  void AskForPermission(const std::string& permission, FacebookPermissionsDelegate cbk) override {
    AskForPermissions({permission}, std::move(cbk));
  }

  const FacebookUser* User() const override { return _user ? &*_user : nullptr; }
  const std::vector<FacebookUser>& Friends() const override { return _friends; }
  FacebookPermissions& LoginPermissions() override { return _loginPermissions; }
  std::uint32_t UserPhotoSize() const override { return _userPhotoSize; }
  void SetUserPhotoSize(std::uint32_t size) override { _userPhotoSize = size; }

 protected:
  void NotifyStateChanged() { _stateChange.Raise(); }

  std::optional<FacebookUser> _user;
  std::vector<FacebookUser> _friends;

 private:
  Engine::Event<> _stateChange;
  bool _initializedFriends = false;
  FacebookPermissions _loginPermissions;
  std::uint32_t _userPhotoSize = 100;
};

/// Never available; answers every request at once, without effect.
class EmptyFacebook final : public BaseFacebook {
 public:
  EmptyFacebook() { _user.emplace(); }

  bool IsAvailable() const override { return false; }
  bool IsConnected() const override { return _isConnected; }
  bool IsConnecting() const override { return false; }

  void SendAppRequest(FacebookAppRequest req, FacebookAppRequestDelegate cbk) override { cbk(req, nullptr); }
  void PostOnWallWithDialog(FacebookWallPost pub, FacebookWallPostDelegate cbk) override { cbk(pub, nullptr); }
  void QueryGraph(FacebookGraphQuery req, FacebookGraphQueryDelegate cbk) override { cbk(req, nullptr); }
  void Login(ErrorDelegate cbk, bool) override { SetConnected(true, cbk); }
  void Logout(ErrorDelegate cbk) override { SetConnected(false, cbk); }
  void LoadPhoto(const std::string&, FacebookPhotoDelegate cbk) override { cbk(nullptr, nullptr); }
  bool HasPermissions(const FacebookPermissions&) const override { return false; }
  void AskForPermissions(const FacebookPermissions&, FacebookPermissionsDelegate cbk) override { cbk({}, nullptr); }
  void RefreshFriends(ErrorDelegate cbk) override { cbk(nullptr); }
  std::string AppId() const override { return ""; }
  void SetAppId(const std::string&) override {}

 private:
  void SetConnected(bool isConnected, const ErrorDelegate& cbk) {
    _isConnected = isConnected;
    cbk(nullptr);
    NotifyStateChanged();
  }

  bool _isConnected = false;
};

}  // namespace Veltrane
