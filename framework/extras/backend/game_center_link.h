/*
 * Declares a thin link over the Game Center service. The player and friends are read from the
 * service on each call and no copy is kept, so answers follow the service's current data. One
 * lookup serves both naming and the friend check.
 */
#pragma once

#include "framework/backend/linking/base_link.h"
#include "framework/backend/linking/providers/game_center.h"

namespace Veltrane {

class GameCenterLink final : public BaseLink {
 public:
  static void Describe(Engine::TypeBuilder<GameCenterLink>& type);
  static Rpc::User_AgeGroup GetUserAgeGroup(const GameCenterUser& user);
  /// "adult", "underage" or "unknown".
  static std::string GetUserAgeGroupString(const GameCenterUser& user);

  Rpc::User_Link_Provider Provider() const override;
  /// A sign-in that the player cancels is no error.
  void Login(ErrorDelegate cbk) override;
  // Does nothing, because the sign-in belongs to Game Center and a game cannot end it.
  void Logout() override {}

  void UpdateUser(User& user) override;
  void UpdateLocalUser(LocalUser& user) override;
  // The order matters: the null test must come before the id is read.
  bool HasData() const override { return _gameCenter->User() && !_gameCenter->User()->UserId.empty(); }
  void AddLinkData(Rpc::User_Link_Request& request) override;
  void GetFriendsData(std::vector<UserAccount>& accounts) override { AppendAccounts(_gameCenter->Friends(), accounts); }
  void UpdateUserPhoto(std::shared_ptr<User> user, std::uint32_t photoSize, ErrorDelegate cbk) override;
  bool IsFriend(const User& user) const override { return GetPlayer(user) != nullptr; }

 private:
  // Run as the initializer named in Describe. It dereferences the service, so the required
  // dependency has to be set by then.
  void Init() { Follow(*_gameCenter); }
  // Null when the user matches neither the player nor a friend.
  const GameCenterUser* GetPlayer(const User& user) const {
    return FindAccount(user, _gameCenter->User(), _gameCenter->Friends());
  }

  IGameCenter* _gameCenter = nullptr;
};

}  // namespace Veltrane
