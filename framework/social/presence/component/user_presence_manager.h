/*
 * Declares the manager that polls the backend for followed users. The container fills the service,
 * events and scheduler pointers as Describe lists them, and Init then subscribes the handlers. The
 * scheduler drives it through Update.
 */
#pragma once

#include <map>
#include <set>

#include "engine/object/type.h"
#include "framework/social/presence/component/contracts.h"
#include "framework/social/presence/contracts.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

class IAppEvents;

/// Polls while any user is followed, and tells the backend when the player leaves.
class UserPresenceManager final : public Engine::Object, public IUserPresenceManager, public IUpdateable {
 public:
  static void Describe(Engine::TypeBuilder<UserPresenceManager>& type);

  float Interval = 10;  // seconds between polls
  bool Running() const { return _running; }

  void RegisterUserIds(const UserIds& newUserIds) override;
  void UnregisterUserIds(const UserIds& userIdsToRemove) override;
  void SetPresence(const PresenceData& presenceData, Engine::CancellationToken token) override;
  void SetOffline(Engine::CancellationToken token) override;

  // The task can be dropped because ReloadPresences handles a failed request itself.
  void Update() override { (void)ReloadPresences(); }

 private:
  void Init();
  void TryStartScheduler();
  void StopScheduler();
  Engine::Task<> ReloadPresences();
  void UpdatePresences(const IUserPresenceService::Presences& presences);
  void OnUserOnlineStateChanged(UserOnlineState state);
  void OnUserPresenceUpdate(const PresenceRpc::UserPresence& userPresence);
  void CallSetOffline();
  void OnApplicationQuit();

  IUserPresenceService* _userPresenceService = nullptr;
  IAppEvents* _appEvents = nullptr;
  IUpdateScheduler* _scheduler = nullptr;
  // After registering or unregistering, _running is true exactly when this set is not empty.
  std::set<std::uint64_t> _userIds;
  // A followed user is missing here until a reply has mentioned them.
  std::map<std::uint64_t, std::shared_ptr<GameUserPresence>> _friendPresenceData;
  bool _running = false;
  // The initial -1 matches no frame, so a quit without an earlier notice still sends one.
  int _offlineFrame = -1;  // in which the last offline notice left
};

}  // namespace Veltrane
