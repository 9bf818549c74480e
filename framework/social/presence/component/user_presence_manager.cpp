/*
 * Keeps presence data for the followed users and reports changes through PresenceUpdated.
 * Registering ids starts a scheduled poll, and removing the last one stops it. A poll's reply
 * fills _friendPresenceData; pushes from the service then change the entries that exist there, and
 * do not add any. After a poll the event carries all known presences, after a push just the one
 * that changed. Separately, the player's own state goes out through SetPresence and SetOffline,
 * the latter also when the app leaves the foreground or quits.
 */
#include "framework/social/presence/component/user_presence_manager.h"

#include "QV/Rpc/UserPresence/user_presence.pb.h"
#include "engine/object/failure.h"
#include "framework/core/appevents/app_events.h"
#include "framework/util/log/guarded.h"

namespace Veltrane {

void UserPresenceManager::Describe(Engine::TypeBuilder<UserPresenceManager>& type) {
  type.Required(&UserPresenceManager::_userPresenceService)
      .Required(&UserPresenceManager::_appEvents)
      .Required(&UserPresenceManager::_scheduler)
      .Initializer(&UserPresenceManager::Init);
}

void UserPresenceManager::Init() {
  using Engine::Method;
  _appEvents->WillGoBackground().Add(0, Method<&UserPresenceManager::CallSetOffline>(this));
  _appEvents->ApplicationQuit().Add(0, Method<&UserPresenceManager::OnApplicationQuit>(this));
  _userPresenceService->UserOnlineStateChanged += Method<&UserPresenceManager::OnUserOnlineStateChanged>(this);
  _userPresenceService->UserPresenceUpdated += Method<&UserPresenceManager::OnUserPresenceUpdate>(this);
}

// Duplicates vanish in the set. Ids added while the scheduler already runs trigger no request of
// their own: they join the next poll.
void UserPresenceManager::RegisterUserIds(const UserIds& newUserIds) {
  _userIds.insert(newUserIds.begin(), newUserIds.end());
  if (!_userIds.empty()) TryStartScheduler();
}

void UserPresenceManager::UnregisterUserIds(const UserIds& userIdsToRemove) {
  for (const std::uint64_t userId : userIdsToRemove) {
    _userIds.erase(userId);
    // Without an entry here, a push about this user is dropped.
    _friendPresenceData.erase(userId);
  }
  if (_userIds.empty()) StopScheduler();
}

void UserPresenceManager::TryStartScheduler() {
  // The exchange returns the old value, so a second start leaves at once and the object is not
  // added to the scheduler twice.
  if (std::exchange(_running, true)) return;
  // Interval is passed on here alone, so it must be set before the first user is registered.
  _scheduler->Add(this, UpdateableTimeMode::GameTimeUnscaled, Interval);
  (void)ReloadPresences();
}

void UserPresenceManager::StopScheduler() {
  if (std::exchange(_running, false)) _scheduler->Remove(this);
}

Engine::Task<> UserPresenceManager::ReloadPresences() {
  // GetPresence takes the ids by reference, and _userIds may change during the wait. This copy
  // lives in the coroutine until the reply is there.
  const UserIds userIds(_userIds.begin(), _userIds.end());
  try {
    const auto presences = co_await _userPresenceService->GetPresence(userIds);
    UpdatePresences(presences);
  } catch (const std::exception&) {  // the service has logged it, and the next poll tries again
    co_return;
  }
  // Built from the whole map, not from the reply: a user whom the reply leaves out is still
  // reported, with the last known data.
  Presences all;
  all.reserve(_friendPresenceData.size());
  for (const auto& [userId, presence] : _friendPresenceData) all.push_back(presence);
  RunGuarded([&] { PresenceUpdated.Raise(all); });
}

void UserPresenceManager::UpdatePresences(const IUserPresenceService::Presences& presences) {
  for (const PresenceRpc::UserPresence& message : *presences) {
    // Indexing creates a null pointer for an unknown user. If user 7 appears in two replies, the
    // first finds null and creates the object, and the second updates that same object, so whoever
    // shares it sees the new values.
    if (auto& known = _friendPresenceData[message.user_id()]) {
      known->Update(message);
    } else {
      known = std::make_shared<GameUserPresence>(message);
    }
  }
}

void UserPresenceManager::OnUserOnlineStateChanged(UserOnlineState state) {
  // Entries are created by poll replies, so a push that overtakes a user's first reply is ignored.
  const auto known = _friendPresenceData.find(state.UserId);
  if (known == _friendPresenceData.end()) return;
  known->second->Update(state.UpdateTimestamp, state.IsOnline);
  PresenceUpdated.Raise({known->second});
}

void UserPresenceManager::OnUserPresenceUpdate(const PresenceRpc::UserPresence& userPresence) {
  const auto known = _friendPresenceData.find(userPresence.user_id());
  if (known == _friendPresenceData.end()) return;
  known->second->Update(userPresence);
  PresenceUpdated.Raise({known->second});
}

void UserPresenceManager::SetPresence(const PresenceData& presenceData, Engine::CancellationToken token) {
  // The service gets a pointer to this local, which dies when the method returns. An
  // implementation must therefore copy the data before its SetPresence returns, even if the call
  // is still running.
  const google::protobuf::Any data = presenceData.AdditionalData();
  _userPresenceService->SetPresence(presenceData.State, &data, token).OnCompleted([](const Engine::Task<>& call) {
    if (call.Status() == Engine::TaskStatus::Failed) LogW("Error while setting user presence data");
  });
}

// Nobody waits for the call; a failure ends as a warning in the log.
void UserPresenceManager::SetOffline(Engine::CancellationToken token) {
  _userPresenceService->SetOffline(token).OnCompleted([](const Engine::Task<>& call) {
    if (call.Status() == Engine::TaskStatus::Failed)
      LogW("Error while setting user offline: " + Engine::Failure(call.Failure()).Message);
  });
}

void UserPresenceManager::CallSetOffline() {
  _offlineFrame = Engine::Time::FrameCount();
  SetOffline({});
}

// If the background notice left in frame 500, a quit in frame 500 sends nothing more, while a quit
// in frame 501 sends another notice.
void UserPresenceManager::OnApplicationQuit() {
  // With a backend, quitting goes to the background first; the connection then waits briefly for the calls in flight.
  if (_offlineFrame != Engine::Time::FrameCount()) CallSetOffline();
}

}  // namespace Veltrane
