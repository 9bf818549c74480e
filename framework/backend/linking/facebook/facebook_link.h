#pragma once

#include "framework/backend/linking/base_link.h"
#include "framework/backend/linking/facebook/facebook.h"

namespace Veltrane {

class FacebookLink final : public BaseLink {
 public:
  static void Describe(Engine::TypeBuilder<FacebookLink>& type);
  explicit FacebookLink(bool loginWithUi) : _loginWithUi(loginWithUi) {}

  Rpc::User_Link_Provider Provider() const override;
  /// That there is no stored session for a login without the dialog is no error.
  void Login(ErrorDelegate cbk) override;
  void Logout() override { _facebook->Logout(nullptr); }

  void UpdateUser(User& user) override;
  void UpdateLocalUser(LocalUser& user) override;
  bool HasData() const override { return _facebook->User() && !_facebook->User()->UserId.empty(); }
  void AddLinkData(Rpc::User_Link_Request& request) override;
  void GetFriendsData(std::vector<UserAccount>& accounts) override { AppendAccounts(_facebook->Friends(), accounts); }
  /// The size only names the file; the picture has that of the service.
  void UpdateUserPhoto(std::shared_ptr<User> user, std::uint32_t photoSize, ErrorDelegate cbk) override;
  bool IsFriend(const User& user) const override { return GetFacebookUser(user) != nullptr; }

 private:
  void Init() { Follow(*_facebook); }
  const FacebookUser* GetFacebookUser(const User& user) const {
    return FindAccount(user, _facebook->User(), _facebook->Friends());
  }

  IFacebook* _facebook = nullptr;
  bool _loginWithUi;
};

}  // namespace Veltrane
