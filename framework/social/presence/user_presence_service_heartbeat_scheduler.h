#pragma once

#include "engine/object/type.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

class IAppEvents;
class ISessionWatcher;
class IUserPresenceService;

/// Keeps the player marked online, in an online session. The frame in which the game goes to the background still runs;
/// a beat in it would undo the offline notice.
class UserPresenceServiceHeartbeatScheduler final : public Engine::Object, public IUpdateable {
 public:
  static void Describe(Engine::TypeBuilder<UserPresenceServiceHeartbeatScheduler>& type);

  float Interval = 10;  // seconds

  void Update() override;

 private:
  void Init();

  IUserPresenceService* _userPresenceService = nullptr;
  IAppEvents* _appEvents = nullptr;
  ISessionWatcher* _sessionWatcher = nullptr;
  bool _isInBackground = false;
};

}  // namespace Veltrane
