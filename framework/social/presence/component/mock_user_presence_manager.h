/*
 * Declares a presence manager that needs no server. Registered ids and invented presences are
 * stored apart: the ids decide who is reported, the map what is reported.
 */
#pragma once

#include "engine/object/type.h"
#include "framework/social/presence/component/contracts.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

class MockUserProfileManager;

/// Invented presences that change every few seconds. It stays silent unless the profiles are mocked as well.
class MockUserPresenceManager final : public Engine::Object, public IUserPresenceManager, public IUpdateable {
 public:
  static void Describe(Engine::TypeBuilder<MockUserPresenceManager>& type);

  // Empty until the first SetPresence, and not reported through PresenceUpdated.
  std::optional<PresenceData> OwnPresenceData;

  void RegisterUserIds(const UserIds& newUserIds) override;
  void UnregisterUserIds(const UserIds& userIdsToRemove) override;
  void SetPresence(const PresenceData& presenceData, Engine::CancellationToken) override {
    OwnPresenceData = presenceData;
  }
  // Leaves OwnPresenceData as it was last set.
  void SetOffline(Engine::CancellationToken) override {}

  void Update() override;

 private:
  // Passed to the scheduler together with the real-time mode.
  static constexpr float UpdateInterval = 5;

  void InitMockedData();
  void MockPresence(const UserIds& userIds);
  static std::shared_ptr<GameUserPresence> CreateGameUserPresence(std::uint64_t userId);
  static PresenceData RandomData();

  // Optional, unlike the scheduler: InitMockedData checks it for null.
  MockUserProfileManager* _userProfileManager = nullptr;
  IUpdateScheduler* _scheduler = nullptr;
  UserIds _userIds;
  // By user id. It may hold users who are not registered, and gains an entry when Update meets a
  // new id.
  std::unordered_map<std::uint64_t, std::shared_ptr<GameUserPresence>> _friendPresenceData;
};

}  // namespace Veltrane
