/*
 * Lets linking use the Apple sign-in as one of its links. Login and logout are passed on, and the
 * methods about friends do nothing or answer no. The methods use _appleSignIn without a check, so
 * it has to be filled in first.
 */
#pragma once

#include "framework/backend/linking/base_link.h"
#include "framework/backend/linking/providers/apple_sign_in.h"

namespace Veltrane {

/// These accounts have neither friends nor photos.
class AppleSignInLink final : public BaseLink {
 public:
  static void Describe(Engine::TypeBuilder<AppleSignInLink>& type);
  explicit AppleSignInLink(bool loginWithUi) : _loginWithUi(loginWithUi) {}

  Rpc::User_Link_Provider Provider() const override;
  void Login(ErrorDelegate cbk) override { _appleSignIn->Login(std::move(cbk), _loginWithUi); }
  void Logout() override { _appleSignIn->Logout(nullptr); }

  void UpdateUser(User&) override {}
  void UpdateLocalUser(LocalUser& user) override;
  bool HasData() const override { return !_appleSignIn->User().UserId.empty(); }
  void AddLinkData(Rpc::User_Link_Request& request) override;
  // LinkingService passes an empty list, so leaving it untouched means no friends.
  void GetFriendsData(std::vector<UserAccount>&) override {}
  void UpdateUserPhoto(std::shared_ptr<User> user, std::uint32_t photoSize, ErrorDelegate cbk) override;
  bool IsFriend(const User&) const override { return false; }

 private:
  void Init() { Follow(*_appleSignIn); }

  IAppleSignIn* _appleSignIn = nullptr;
  // Fixed at construction and passed on with each login.
  bool _loginWithUi;
};

}  // namespace Veltrane
