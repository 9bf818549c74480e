/*
 * Adapts the Google service to the link interface: login, logout and friends are passed on to the
 * service, and the rest is built from its current user.
 */
#pragma once

#include "framework/backend/linking/base_link.h"
#include "framework/backend/linking/providers/google.h"

namespace Veltrane {

class GooglePlayLink final : public BaseLink {
 public:
  static void Describe(Engine::TypeBuilder<GooglePlayLink>& type);
  // The choice holds for the life of the link: each Login passes the same flag.
  explicit GooglePlayLink(bool silent) : _loginSilent(silent) {}

  Rpc::User_Link_Provider Provider() const override;
  void Login(ErrorDelegate cbk) override { _googlePlay->Login(std::move(cbk), _loginSilent); }
  void Logout() override { _googlePlay->Logout(nullptr); }

  void UpdateUser(User& user) override;
  void UpdateLocalUser(LocalUser& user) override;
  // Does not ask whether the service is connected, unlike SignedIn; a user with an empty id counts
  // as no data.
  bool HasData() const override { return _googlePlay->User() && !_googlePlay->User()->UserId.empty(); }
  void AddLinkData(Rpc::User_Link_Request& request) override;
  void GetFriendsData(std::vector<UserAccount>& accounts) override { AppendAccounts(_googlePlay->Friends(), accounts); }
  // These two only log a warning: no photo, and no friend.
  void UpdateUserPhoto(std::shared_ptr<User> user, std::uint32_t photoSize, ErrorDelegate cbk) override;
  bool IsFriend(const User& user) const override;

 private:
  void Init() { Follow(*_googlePlay); }
  // Null stands for both no connection and no user, so callers need a single check.
  const GoogleUser* SignedIn() const { return _googlePlay->IsConnected() ? _googlePlay->User() : nullptr; }

  IGoogle* _googlePlay = nullptr;
  bool _loginSilent;
};

}  // namespace Veltrane
