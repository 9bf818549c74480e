/*
 * Invents presences and reports them at intervals, in place of a server. At start it prepares
 * presences for the ids of the mocked profiles and schedules itself. Each Update then redraws the
 * data of the registered ids and raises PresenceUpdated with all of them. Prepared users who are
 * not registered are not reported.
 */
#include "framework/social/presence/component/mock_user_presence_manager.h"

#include "framework/social/profile/component/mock_user_profile_manager.h"
#include "framework/util/crypto/random_utils.h"
#include "framework/util/time/time_utils.h"

namespace Veltrane {

void MockUserPresenceManager::Describe(Engine::TypeBuilder<MockUserPresenceManager>& type) {
  type.Optional(&MockUserPresenceManager::_userProfileManager)
      .Required(&MockUserPresenceManager::_scheduler)
      .Initializer(&MockUserPresenceManager::InitMockedData);
}

void MockUserPresenceManager::InitMockedData() {
  // Returning here also skips the scheduling, so Update does not get a turn from the scheduler.
  if (!_userProfileManager) return;
  MockPresence(_userProfileManager->MockUserProfiles(100, false));
  _scheduler->Add(this, UpdateableTimeMode::RealTime, UpdateInterval);
}

void MockUserPresenceManager::MockPresence(const UserIds& userIds) {
  _friendPresenceData.clear();
  for (const std::uint64_t userId : userIds) _friendPresenceData[userId] = CreateGameUserPresence(userId);
}

PresenceData MockUserPresenceManager::RandomData() {
  static constexpr const char* kPresenceOptions[] = {
      "In game", "In menu", "AFK", "On toilet", "Considering to unfriend you", "Driving a car", "Paragliding"};
  // The upper bound is exclusive, as in ListGenerator: states run from 0 to 30, and the index
  // stays within the seven texts.
  return {RandomUtils::Range(0, 31), kPresenceOptions[RandomUtils::Range(0, int(std::size(kPresenceOptions)))]};
}

std::shared_ptr<GameUserPresence> MockUserPresenceManager::CreateGameUserPresence(std::uint64_t userId) {
  // The time lies up to 9,999 seconds back, which is a little under 2 hours 47 minutes, and about
  // half of the users are online.
  return std::make_shared<GameUserPresence>(userId, TimeUtils::Timestamp() - RandomUtils::Range(0, 10'000),
                                            RandomData(), RandomUtils::Range(0.0f, 1.0f) < 0.5f);
}

void MockUserPresenceManager::Update() {
  Presences followed;
  for (const std::uint64_t userId : _userIds) {
    // For an unknown id this inserts a null pointer, and the reference lets the else branch fill
    // that same entry. A known user gets a new time and activity but keeps the online state.
    auto& presence = _friendPresenceData[userId];
    if (presence) {
      presence->SetUpdateTimestamp(TimeUtils::Timestamp() - RandomUtils::Range(0, 240));
      presence->SetData(RandomData());
    } else {
      presence = CreateGameUserPresence(userId);
    }
    // Listeners share these objects with the map, so the next Update alters what they hold.
    followed.push_back(presence);
  }
  PresenceUpdated.Raise(followed);
}

void MockUserPresenceManager::RegisterUserIds(const UserIds& newUserIds) {
  for (const std::uint64_t userId : newUserIds) {
    // Registering 7 twice leaves one 7, so that user appears once in each report.
    if (std::ranges::find(_userIds, userId) == _userIds.end()) _userIds.push_back(userId);
  }
}

void MockUserPresenceManager::UnregisterUserIds(const UserIds& userIdsToRemove) {
  // The presence stays in _friendPresenceData, and registering the id again picks up the same
  // object.
  for (const std::uint64_t userId : userIdsToRemove) std::erase(_userIds, userId);
}

}  // namespace Veltrane
