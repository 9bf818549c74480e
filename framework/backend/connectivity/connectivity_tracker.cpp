/*
 * Writes a record for each offline session to storage and sends the records as events when the
 * game next loads online. BeginOfflineSession appends a record, later calls change that last one
 * in memory, and going to the background or restarting saves the list. The records stay stored
 * until an event is accepted, so a failed report is tried again at a later online load.
 */
#include "framework/backend/connectivity/connectivity_tracker.h"

#include "framework/backend/events/event_tracker.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/storage/storage_installer.h"
#include "framework/util/log/guarded.h"
#include "framework/util/time/time_utils.h"

namespace Veltrane {

using Engine::Method;

ConnectivityTracker::SessionData ConnectivityTracker::SessionData::FromAttr(const Attr& data) {
  return {.BeginTime = data[AttrKeySessionBegin].ToLong(),
          .EndTime = data[AttrKeySessionEnd].ToLong(),
          .RestartSuggested = data[AttrKeyRestartSuggested].ToBool(),
          .HadConnectivity = data[AttrKeyConnectivity].ToBool(),
          .Reason = data[AttrKeyOfflineReason].ToValue<std::string>()};
}

// The result is both the stored form and the event's payload, so a changed key affects both.
// FromAttr must read the same keys.
AttrDic ConnectivityTracker::SessionData::ToAttr() const {
  return {{AttrKeyOfflineReason, Reason},
          {AttrKeySessionBegin, BeginTime},
          {AttrKeySessionEnd, EndTime},
          {AttrKeyRestartSuggested, RestartSuggested},
          {AttrKeyConnectivity, HadConnectivity}};
}

void ConnectivityTracker::Describe(Engine::TypeBuilder<ConnectivityTracker>& type) {
  type.Required(&ConnectivityTracker::_appEvents)
      .Required(&ConnectivityTracker::_eventTracker)
      .Required(&ConnectivityTracker::_sessionWatcher)
      .Required(&ConnectivityTracker::_storage, StorageInstaller::VolatileTag);
}

void ConnectivityTracker::Start() {
  // Loaded before the handlers are added, so that they work on the full list and a later save does
  // not drop older records.
  RunGuarded([&] { LoadHistory(); });
  _appEvents->GameWasLoaded().Add(Method<&ConnectivityTracker::OnGameWasLoaded>(this));
  _appEvents->WillGoBackground().Add(Method<&ConnectivityTracker::OnWillGoBackground>(this));
  _appEvents->GameWillRestart().Add(Method<&ConnectivityTracker::OnGameWillRestart>(this));
}

void ConnectivityTracker::LoadHistory() {
  _history.clear();
  const Attr stored = _storage->Load(OfflineHistoryKey);
  if (!stored.IsList()) return;
  for (const Attr& session : stored.AsList()) _history.push_back(SessionData::FromAttr(session));
}

void ConnectivityTracker::SaveHistory() {
  AttrList sessions;
  for (const SessionData& session : _history) sessions.Add(session.ToAttr());
  _storage->Save(OfflineHistoryKey, sessions);
}

void ConnectivityTracker::BeginOfflineSession(const std::string& id) {
  const std::int64_t now = TimeUtils::Timestamp();
  // The end starts equal to the beginning: a session killed before it ever went to the background
  // is reported with a length of zero.
  _history.push_back({.BeginTime = now, .EndTime = now, .Reason = id});
  _isInSession = true;
  SaveHistory();  // a kill gives no notice
}

void ConnectivityTracker::RestartSuggested() {
  // Changes memory only; the flag reaches storage with the next save.
  if (SessionData* session = CurrentSessionData()) session->RestartSuggested = true;
}

void ConnectivityTracker::ConnectivityChanged(ConnectivityStatus status) {
  SessionData* session = CurrentSessionData();
  // Set once and never cleared: losing the connection again does not undo it.
  if (session && status == ConnectivityStatus::Connected) session->HadConnectivity = true;
}

void ConnectivityTracker::OnWillGoBackground() {
  if (!_isInSession) return;
  // Each trip to the background overwrites the end. A session begun at 100 that leaves at 160 and
  // again at 400 ends at 400.
  CurrentSessionData()->EndTime = TimeUtils::Timestamp();
  SaveHistory();
}

void ConnectivityTracker::OnGameWillRestart() {
  if (std::exchange(_isInSession, false)) SaveHistory();
}

void ConnectivityTracker::OnGameWasLoaded() {
  if (_sessionWatcher->Session() != SessionMode::Online) return;
  for (const SessionData& session : std::vector(_history)) {  // a copy: the first that is accepted clears the list
    _eventTracker->TrackSystemEvent(EventNameOfflineSession, session.ToAttr(),
                                    Method<&ConnectivityTracker::OnTracked>(this));
  }
}

void ConnectivityTracker::OnTracked(const Error* error) {
  // On an error the list stays for the next try. With three records there are three callbacks: the
  // first success clears the list, and the others find it empty and return.
  if (!Error::IsNullOrEmpty(error) || _history.empty()) return;
  _history.clear();  // they travel in one batch
  // CurrentSessionData takes the last element, which an empty list does not have.
  _isInSession = false;
  SaveHistory();
}

}  // namespace Veltrane
