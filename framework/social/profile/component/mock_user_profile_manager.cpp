/*
 * Serves invented profiles from a map in memory. Init creates the mock user that OwnUser returns;
 * further ones appear when MockUserProfiles is asked for them. Changes to the player's own profile
 * bypass the map and go to the game's updater, under the id of the user service. Loading the game
 * data generates such a profile and announces it, as on a first run.
 */
#include "framework/social/profile/component/mock_user_profile_manager.h"

#include "QV/Rpc/UserProfile/user_profile.pb.h"
#include "framework/backend/user/user_service.h"
#include "framework/social/names/string_generator.h"
#include "framework/social/profile/portrait_config.h"
#include "framework/util/crypto/random_utils.h"

namespace Veltrane {

void MockUserProfileManager::Describe(Engine::TypeBuilder<MockUserProfileManager>& type) {
  type.Required(&MockUserProfileManager::_userService)
      .Required(&MockUserProfileManager::_userProfileUpdater)
      .Optional(&MockUserProfileManager::_portraitConfigProvider)
      .Required(&MockUserProfileManager::_playerNameGenerator)
      .Initializer(&MockUserProfileManager::Init);
}

void MockUserProfileManager::Init() {
  // The map is still empty here, so the own mock user gets the first candidate id, 300,000,000.
  _mockedOwnUser = _userProfiles.at(MockUserProfiles(1, true).front());
}

ProfileRpc::UserProfile MockUserProfileManager::CreateMockUserProfile(std::uint64_t userId, const std::string& userName,
                                                                      const std::string& portraitId,
                                                                      std::int64_t trophies) {
  UserProfileData data(userId);
  data.Name = userName;
  data.PortraitId = portraitId;
  data.Trophies = trophies;
  return GameUserProfile(data).ToGrpc();
}

// Goes through the message form, so a mock is read by the same constructor as a backend profile.
// An existing entry with this id is replaced. The returned reference points into the map and ends
// when the entry is removed.
auto MockUserProfileManager::AddMockUser(std::uint64_t userId, const std::string& portraitId) -> const Profile& {
  // The fallback is an empty name because ToGrpc would throw on a missing one.
  const std::string name = _playerNameGenerator->Generate().value_or("");
  const auto message = CreateMockUserProfile(userId, name, portraitId, RandomUtils::Range(1, 2000));
  return _userProfiles[userId] = std::make_shared<GameUserProfile>(message);
}

std::vector<std::uint64_t> MockUserProfileManager::MockUserProfiles(int amount, bool forceNews) {
  std::vector<std::uint64_t> userIds;
  // With just 300,000,000 in the map, asking for two gives 300,000,000 and 300,000,001, and
  // creates the second. With forceNews the first is skipped, and the result is 300,000,001 and
  // 300,000,002. An amount of zero or less gives an empty list.
  for (std::uint64_t candidate = 300'000'000; std::ssize(userIds) < amount; ++candidate) {
    const bool isNew = !_userProfiles.contains(candidate);
    if (isNew) AddMockUser(candidate, Engine::Format("portrait-{0}", RandomUtils::Range(1, 10)));
    if (isNew || !forceNews) userIds.push_back(candidate);
  }
  return userIds;
}

auto MockUserProfileManager::RetrieveProfile(std::uint64_t userId, Engine::CancellationToken) -> Engine::Task<Profile> {
  const auto found = _userProfiles.find(userId);
  return Engine::Task<Profile>::FromResult(found == _userProfiles.end() ? nullptr : found->second);
}

void MockUserProfileManager::UpdateOwnUser(const UserProfileData& data) {
  UserProfileData own = data;
  own.UserId = _userService->UserId();  // OwnUser has another
  _userProfileUpdater->UpdateOwnUserProfile(own);
  // Raised after the updater returns, so listeners already find the new values at the profile
  // provider.
  _ownUserUpdated.Raise();
}

Engine::Task<> MockUserProfileManager::OnGameDataLoaded(std::shared_ptr<BaseGameConfig>,
                                                        std::shared_ptr<BaseGameModel>) {
  // Both the provider and its configuration may be absent; either way no portrait is chosen.
  const IPortraitConfig* portraits = _portraitConfigProvider ? _portraitConfigProvider->PortraitConfig() : nullptr;
  const auto portraitId = portraits ? portraits->RandomPortraitId() : std::nullopt;
  UserProfileData data(*AddMockUser(_userService->UserId(), portraitId.value_or("")));
  // AddMockUser needs a string and got an empty one if there was no portrait. This restores the
  // difference between none and empty before the update.
  data.PortraitId = portraitId;
  UpdateOwnUser(data);
  // Comes after the update, so listeners of the creation find the profile stored.
  OwnUserCreated.Raise();
  co_return;
}

}  // namespace Veltrane
