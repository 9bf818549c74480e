#pragma once

#include "engine/object/type.h"
#include "framework/loading/managers/game_manager.h"
#include "framework/social/profile/component/contracts.h"

namespace Veltrane {

class IPlayerNameGenerator;
class IPortraitConfigProvider;
class IUserService;

/// Fetches the own profile while the game loads, and generates one for a player who has none.
///
/// Neither side loses a profile to a bad connection: a change that was not uploaded goes out before a fetched profile
/// is accepted, and a generated one stays local until the backend has said that it has none. A change that the backend
/// refuses is given up for the profile that it has; where it has none, the next start sends the one here.
class UserProfileManager final : public Engine::Object, public IUserProfileManager, public IGameManager {
 public:
  static void Describe(Engine::TypeBuilder<UserProfileManager>& type);

  /// Fails with std::out_of_range for a user without a profile.
  Engine::Task<Profile> RetrieveProfile(std::uint64_t userId, Engine::CancellationToken token) override;
  Profile OwnUser() override { return _userProfileProvider->UserProfile(); }
  void UpdateOwnUser(const UserProfileData& data) override;
  Engine::Event<>& OwnUserUpdated() override { return _userProfileProvider->ProfileUpdated; }

  Engine::Task<> OnGameDataLoaded(std::shared_ptr<BaseGameConfig>, std::shared_ptr<BaseGameModel>) override;
  Engine::Task<> OnAllManagersLoaded() override { return Engine::Task<>::FromResult(); }
  void OnGameDataCleanup() override {}

 private:
  enum class Answer { None, Accepted, Refused };  // None: a second try may succeed

  Engine::Task<> FetchOwnUser();
  /// The backend has answered; null when it knows no profile.
  void OnFetched(const Profile& fetched);
  void GenerateNewUser(bool isProvisional);
  void Store(UserProfileData data, const ProfileSync& sync);
  void StoreAndUpload(const UserProfileData& data);
  Engine::Task<> Upload();
  /// Without an answer the upload stays due.
  Engine::Task<Answer> UpdateProfile();

  bool HasNamedProfile();
  ProfileSync SyncState();

  IUserProfileProvider* _userProfileProvider = nullptr;
  IUserProfileUpdater* _userProfileUpdater = nullptr;
  IUserProfileService* _userProfileService = nullptr;
  IUserService* _userService = nullptr;
  IPortraitConfigProvider* _portraitProvider = nullptr;
  IPlayerNameGenerator* _playerNameGenerator = nullptr;
  bool _wasRefused = false;  // since the start: the next one tries again
  int _revision = 0;         // of what is to be uploaded; replies to calls about an older one are stale
};

}  // namespace Veltrane
