/*
 * Sends a heartbeat on a scheduled tick, provided that the app is in the foreground and the
 * session is online. App events switch the background flag, and Update reads it.
 */
#include "framework/social/presence/user_presence_service_heartbeat_scheduler.h"

#include "framework/backend/connectivity/watchers.h"
#include "framework/core/appevents/app_events.h"
#include "framework/social/presence/contracts.h"

namespace Veltrane {

void UserPresenceServiceHeartbeatScheduler::Describe(Engine::TypeBuilder<UserPresenceServiceHeartbeatScheduler>& type) {
  type.Required(&UserPresenceServiceHeartbeatScheduler::_userPresenceService)
      .Required(&UserPresenceServiceHeartbeatScheduler::_appEvents)
      .Required(&UserPresenceServiceHeartbeatScheduler::_sessionWatcher)
      .Initializer(&UserPresenceServiceHeartbeatScheduler::Init);
}

void UserPresenceServiceHeartbeatScheduler::Init() {
  _appEvents->WillGoBackground().Add(0, Engine::Tied(this, [this] { _isInBackground = true; }));
  _appEvents->WasOnBackground().Add(0, Engine::Tied(this, [this] { _isInBackground = false; }));
}

void UserPresenceServiceHeartbeatScheduler::Update() {
  // The session is asked anew on each tick, so beats start and stop with it without rescheduling.
  // The task is dropped because Heartbeat already absorbs RPC errors.
  if (!_isInBackground && _sessionWatcher->Session() == SessionMode::Online) (void)_userPresenceService->Heartbeat();
}

}  // namespace Veltrane
