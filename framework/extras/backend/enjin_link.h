#pragma once

#include "framework/backend/linking/base_link.h"

namespace Veltrane {

struct EnjinUser {
  std::string UserId;
  std::string Name;
  std::string AccessToken;
  std::shared_ptr<const Rpc::User_Link_Info> Info;  // null for an empty one
};

/// All that EnjinLink knows of the engine maker's account service.
class IEnjinLinkDataProvider {
 public:
  virtual ~IEnjinLinkDataProvider() = default;
  virtual const EnjinUser& User() const = 0;
  virtual const std::vector<EnjinUser>& Friends() const = 0;
  /// Everybody's photo; may be null.
  virtual std::shared_ptr<Engine::Picture> DefaultPhoto() const = 0;
  /// The verdict that the backend is asked to give.
  virtual Rpc::User_Link_Type LinkType() const = 0;
  virtual void SetLinkType(Rpc::User_Link_Type type) = 0;
};

/// Fixed test data. Never bind it in a build: all players would claim one account.
class DefaultEnjinLinkDataProvider final : public Engine::Object, public IEnjinLinkDataProvider {
 public:
  DefaultEnjinLinkDataProvider();

  const EnjinUser& User() const override { return _user; }
  const std::vector<EnjinUser>& Friends() const override { return _friends; }
  std::shared_ptr<Engine::Picture> DefaultPhoto() const override { return nullptr; }
  Rpc::User_Link_Type LinkType() const override { return _linkType; }
  void SetLinkType(Rpc::User_Link_Type type) override { _linkType = type; }

 private:
  EnjinUser _user;
  std::vector<EnjinUser> _friends;
  Rpc::User_Link_Type _linkType{};
};

/// Connected from Login to Logout, without asking anybody.
class EnjinLink final : public BaseLink {
 public:
  static void Describe(Engine::TypeBuilder<EnjinLink>& type);

  Rpc::User_Link_Provider Provider() const override;
  void Login(ErrorDelegate cbk) override;
  void Logout() override { SetState(LinkState::Disconnected); }
  void ForceStateChange(LinkState state) { SetState(state); }
  void OnStateChanged(LinkState state) { SetState(state); }

  const EnjinUser& GetUser() const { return _enjinLinkDataProvider->User(); }
  const std::vector<EnjinUser>& Friends() const { return _enjinLinkDataProvider->Friends(); }
  std::shared_ptr<Engine::Picture> DefaultPhoto() const { return _enjinLinkDataProvider->DefaultPhoto(); }

  void UpdateUser(User& user) override;
  void UpdateLocalUser(LocalUser& user) override;
  bool HasData() const override { return !GetUser().UserId.empty(); }
  void AddLinkData(Rpc::User_Link_Request& request) override;
  void GetFriendsData(std::vector<UserAccount>& accounts) override;
  void UpdateUserPhoto(std::shared_ptr<User> user, std::uint32_t photoSize, ErrorDelegate cbk) override;
  bool IsFriend(const User& user) const override { return GetEnjinUser(user) != nullptr; }

 private:
  const EnjinUser* GetEnjinUser(const User& user) const;

  IEnjinLinkDataProvider* _enjinLinkDataProvider = nullptr;
};

}  // namespace Veltrane
