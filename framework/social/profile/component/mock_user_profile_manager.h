#pragma once

#include "engine/object/type.h"
#include "framework/loading/managers/game_manager.h"
#include "framework/social/profile/component/contracts.h"

namespace Veltrane {

class IPlayerNameGenerator;
class IPortraitConfigProvider;
class IUserService;

/// Invented profiles, for development without a backend.
class MockUserProfileManager final : public Engine::Object, public IUserProfileManager, public IGameManager {
 public:
  static void Describe(Engine::TypeBuilder<MockUserProfileManager>& type);

  static ProfileRpc::UserProfile CreateMockUserProfile(std::uint64_t userId, const std::string& userName,
                                                       const std::string& portraitId, std::int64_t trophies);
  /// The ids of so many mock users. Those that exist come first, unless only new ones are wanted.
  std::vector<std::uint64_t> MockUserProfiles(int amount, bool forceNews);

  /// Completes at once; with null for an unknown user.
  Engine::Task<Profile> RetrieveProfile(std::uint64_t userId, Engine::CancellationToken token) override;
  /// Always the first mock user.
  Profile OwnUser() override { return _mockedOwnUser; }
  void UpdateOwnUser(const UserProfileData& data) override;
  Engine::Event<>& OwnUserUpdated() override { return _ownUserUpdated; }

  Engine::Task<> OnGameDataLoaded(std::shared_ptr<BaseGameConfig>, std::shared_ptr<BaseGameModel>) override;
  Engine::Task<> OnAllManagersLoaded() override { return Engine::Task<>::FromResult(); }
  void OnGameDataCleanup() override { _userProfiles.clear(); }

 private:
  void Init();
  const Profile& AddMockUser(std::uint64_t userId, const std::string& portraitId);

  IUserService* _userService = nullptr;
  IUserProfileUpdater* _userProfileUpdater = nullptr;
  IPortraitConfigProvider* _portraitConfigProvider = nullptr;
  IPlayerNameGenerator* _playerNameGenerator = nullptr;
  std::unordered_map<std::uint64_t, Profile> _userProfiles;
  Profile _mockedOwnUser;
  Engine::Event<> _ownUserUpdated;
};

}  // namespace Veltrane
