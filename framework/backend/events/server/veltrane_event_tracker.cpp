/*
 * Collects tracking events and sends them to the backend in rounds. System events wait in
 * _pendingEvents; Send starts a round, which splits them into a call with the session and one
 * without, and Finish removes them once their outcome is final. Events of a call that was
 * unavailable or cancelled stay for a later round. Other events travel through the command queue
 * when there is one. The flag _sending keeps rounds from overlapping, while Start and Stop control
 * the sends at intervals.
 */
#include "framework/backend/events/server/veltrane_event_tracker.h"

#include <algorithm>
#include <unordered_set>

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "QV/Rpc/Tarquil/track_service.pb.h"
#include "framework/backend/channel/grpc_connection_manager.h"
#include "framework/backend/events/server/app_source_extension.h"
#include "framework/backend/events/server/event.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/protocol/rpc_exception_extensions.h"
#include "framework/backend/protocol/timestamp_extensions.h"
#include "framework/backend/rpc/grpc_request_context.h"
#include "framework/backend/rpc/service_clients.h"
#include "framework/backend/sync/command.h"
#include "framework/backend/sync/command_queue.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/native/background_task.h"
#include "framework/data/attr/forms/attr_extensions.h"
#include "framework/util/log/guarded.h"
#include "framework/util/text/string_utils.h"
#include "framework/util/time/time_utils.h"

namespace Veltrane {

using Engine::Method;

namespace {

/// The dictionary under a key; a new one is put there when it has none.
AttrDic SectionOf(AttrDic& data, const char* key) {
  // A value of another type under the key is overwritten. The callers write through the returned
  // copy, which works because copies of an AttrDic share their content.
  if (!data[key].IsDic()) data.Set(key, AttrDic());
  return data[key].AsDic();
}

/// The dictionary of a record. The tracker completes it, so an empty one is not shared by the record's events.
AttrDic DataOf(const auto& operation) {
  return operation.AdditionalData.Count() > 0 ? operation.AdditionalData : AttrDic();
}

}  // namespace

void VeltraneEventTracker::Describe(Engine::TypeBuilder<VeltraneEventTracker>& type) {
  type.Required(&VeltraneEventTracker::_grpcRequestContext)
      .Required(&VeltraneEventTracker::_trackServiceClient)
      .Required(&VeltraneEventTracker::_connection)
      .Required(&VeltraneEventTracker::_updateScheduler)
      .Optional(&VeltraneEventTracker::_commandQueue)
      .Required(&VeltraneEventTracker::_userService)
      .Required(&VeltraneEventTracker::_appEvents)
      .Initializer(&VeltraneEventTracker::Init);
}

void VeltraneEventTracker::Init() {
  _appEvents->ReceivedAppSource().Add(Method<&VeltraneEventTracker::OnAppSource>(this));
  _appEvents->WillGoBackground().Add(Method<&VeltraneEventTracker::TrackBackground>(this));
  // The sending handlers are added under AppMoment::SendEvents, apart from the tracking ones: an
  // event that is queued after the send misses that round.
  _appEvents->WillGoBackground().Add(AppMoment::SendEvents, Method<&VeltraneEventTracker::Send>(this));
  _appEvents->ApplicationQuit().Add(AppMoment::SendEvents, Method<&VeltraneEventTracker::Send>(this));
  _appEvents->GameWasLoaded().Add(Method<&VeltraneEventTracker::OnGameWasLoaded>(this));
  _appEvents->GameWillRestart().Add(Method<&VeltraneEventTracker::TrackRestart>(this));
  _appEvents->GameWillRestart().Add(AppMoment::SendEvents, Method<&VeltraneEventTracker::OnGameWillRestart>(this));
}

void VeltraneEventTracker::Dispose() {
  // Set before Reset cancels the session's call, so that SendBatch drops the failure silently and
  // RunRound starts no further round.
  _isDisposed = true;
  Stop();
  Reset();
  if (!_appEvents) return;
  _appEvents->ReceivedAppSource().Remove(Method<&VeltraneEventTracker::OnAppSource>(this));
  _appEvents->WillGoBackground().Remove(Method<&VeltraneEventTracker::TrackBackground>(this));
  _appEvents->WillGoBackground().Remove(Method<&VeltraneEventTracker::Send>(this));
  _appEvents->ApplicationQuit().Remove(Method<&VeltraneEventTracker::Send>(this));
  _appEvents->GameWasLoaded().Remove(Method<&VeltraneEventTracker::OnGameWasLoaded>(this));
  _appEvents->GameWillRestart().Remove(Method<&VeltraneEventTracker::TrackRestart>(this));
  _appEvents->GameWillRestart().Remove(Method<&VeltraneEventTracker::OnGameWillRestart>(this));
}

void VeltraneEventTracker::OnAppSource(AppSource source) {
  if (!source.OpenedApp()) return;
  TrackSystemEvent(EventNameGameOpen,
                   {{"origin", VeltraneEventTrackerAppSourceExtension::ToEventTrackerOriginData(source)}});
}

void VeltraneEventTracker::OnGameWasLoaded() {
  // Does nothing if the tracker was started before; otherwise this puts the game start event ahead
  // of the loaded event in the queue.
  Start();
  if (!std::exchange(_gameLoadedTracked, true)) TrackSystemEvent(EventNameGameLoaded);
}

void VeltraneEventTracker::LeaveAccount() {
  (void)SendBatch({CreateEvent(EventNameGameRestart)}, false);
  // The restart event was never in this list, as its batch holds it, so clearing doesn't lose it.
  _pendingEvents.clear();
  // Keeps TrackRestart from reporting the same restart again, and makes OnGameWillRestart drop
  // what was queued in the meantime.
  _hasLeftAccount = true;
}

void VeltraneEventTracker::TrackRestart() {
  if (!_hasLeftAccount) TrackSystemEvent(EventNameGameRestart);
}

void VeltraneEventTracker::OnGameWillRestart() {
  // Comes before the check for running, so the mark is taken back even when the tracker is stopped
  // and can't affect a later restart.
  if (std::exchange(_hasLeftAccount, false)) _pendingEvents.clear();
  if (!_isRunning) return;
  Send();
  // The reset would cancel the call, and its events would be sent again under new numbers.
  if (_sending && _userService->OwnsSession()) _connection->WaitForCalls(std::chrono::seconds(1));
  Stop();
  Reset();
}

void VeltraneEventTracker::Start() {
  if (std::exchange(_isRunning, true)) return;
  // A round that still runs is left to end: a second one beside it would send its events twice.
  _sendPending = false;
  // Both times are reset before the game start event is created, since Pack reads the foreground
  // time into it.
  _timeSinceSend = 0;
  _foregroundTime = 0;
  _updateScheduler->Add(this);
  if (!std::exchange(_gameStartTracked, true)) TrackSystemEvent(EventNameGameStart);
}

void VeltraneEventTracker::Stop() {
  // The flag makes a repeated Stop harmless and matches each Remove with an earlier Add.
  if (std::exchange(_isRunning, false)) _updateScheduler->Remove(this);
}

void VeltraneEventTracker::Reset() {
  _lastEventNum = StartEventNum;
  // Pending events lose their numbers so that the next round numbers them afresh, in queue order,
  // from the new start.
  for (const auto& pending : _pendingEvents) pending->SetNumber(ServerEvents::Event::kNoNumber);
  // A fresh source is in place before the old one is cancelled, so calls that start from now on
  // are not affected.
  std::exchange(_cancellationTokenSource, {}).Cancel();
}

void VeltraneEventTracker::Update(float dt) {
  _timeSinceSend += dt;
  _foregroundTime += dt;
  // The interval must be exceeded, not just reached: at 5 seconds and updates of 0.5, the tenth
  // gives 5.0 and waits, and the eleventh sends.
  if (_timeSinceSend <= static_cast<float>(SendInterval)) return;
  _timeSinceSend = 0;
  Send();
}

DateTime VeltraneEventTracker::CurrentSyncedDateTime() {
  return TimeUtils::Now();
}
double VeltraneEventTracker::CurrentSyncedOffset() {
  return TimeUtils::Offset().TotalSeconds();
}

google::protobuf::Any VeltraneEventTracker::Pack(AttrDic& data) {
  // Listeners go first, so a foreground time that they set is kept, while theme and gameplay below
  // replace what they put there.
  RunGuarded([&] { _dataSetup.Raise(data); });
  if (!data.ContainsKey(ParamNameForegroundTime))
    data.Set(ParamNameForegroundTime, static_cast<std::int64_t>(_foregroundTime * 1000));
  if (_theme && _gameplay) {
    data.Set("theme", *_theme);
    data.Set("gameplay", *_gameplay);
  }
  return AttrExtensions::ToAny(data);
}

bool VeltraneEventTracker::IsUnauthorized(const std::string& eventName) const {
  // The patterns decide the route twice: TrackEvent keeps matching events out of the command
  // queue, and RunRound puts them in the call without the session.
  return std::ranges::any_of(UnauthorizedEvents,
                             [&](const std::string& pattern) { return StringUtils::GlobMatch(pattern, eventName); });
}

std::shared_ptr<IEvent> VeltraneEventTracker::CreateEvent(const std::string& eventName, AttrDic data,
                                                          ErrorDelegate del) {
  // The attributes are packed now, so later changes to the theme, gameplay or dictionary don't
  // reach an event that waits.
  return std::make_shared<ServerEvents::Event>(eventName, Pack(data), std::move(del));
}

void VeltraneEventTracker::TrackSystemEvent(const std::string& eventName, AttrDic data, ErrorDelegate del) {
  _pendingEvents.push_back(CreateEvent(eventName, std::move(data), std::move(del)));
}

void VeltraneEventTracker::TrackUrgentSystemEvent(const std::string& eventName, AttrDic data, ErrorDelegate del,
                                                  bool force) {
  TrackUrgentSystemEvent(CreateEvent(eventName, std::move(data), std::move(del)), force);
}

void VeltraneEventTracker::TrackUrgentSystemEvent(std::shared_ptr<IEvent> e, bool force) {
  TrackUrgentSystemEvent(EventList{std::move(e)}, force);
}

void VeltraneEventTracker::TrackUrgentSystemEvent(const EventList& events, bool force) {
  EventList urgent = events;
  // CreateEvent of the interface may return null, and RunRound reads the name of each pending
  // event without a check.
  std::erase(urgent, nullptr);
  // Forced events bypass the queue, so they get no number and a failure leaves nothing to repeat.
  // Each of the two calls reports its own outcome, so an event's delegate can run twice.
  if (force) {
    (void)SendBatch(urgent, false);
    (void)SendBatch(urgent, true);
  } else {
    _pendingEvents.insert(_pendingEvents.end(), urgent.begin(), urgent.end());
    Send();
  }
}

void VeltraneEventTracker::TrackEvent(const std::string& eventName, AttrDic data, ErrorDelegate del) {
  // Without a queue, or for an event that may go out without a session, the event waits with the
  // system events instead.
  if (!_commandQueue || IsUnauthorized(eventName)) return TrackSystemEvent(eventName, std::move(data), std::move(del));
  _commandQueue->Add(std::make_shared<EventCommand>(eventName, Pack(data)),
                     [del](const google::protobuf::Any*, const Error* error) { del(error); });
}

void VeltraneEventTracker::TrackFunnel(const FunnelOperation& op) {
  AttrDic data = DataOf(op);
  data.Set("funnel", AttrDic{{"step", op.Step}, {"type", op.Type}, {"auto_completed", op.AutoCompleted}});
  op.System ? TrackSystemEvent(EventNameFunnel, data) : TrackEvent(EventNameFunnel, data);
}

void VeltraneEventTracker::TrackLevelUp(int lvl, AttrDic data) {
  data.Set("game", AttrDic{{"basic", AttrDic{{"level", lvl}}}});
  TrackEvent(EventNameLevel, data);
}

void VeltraneEventTracker::TrackResource(const ResourceOperation& op) {
  AttrDic data = DataOf(op);
  // Going through SectionOf keeps other fields that the caller has put under "operation" or
  // "item".
  AttrDic operation = SectionOf(data, "operation");
  operation.Set("category", op.Category);
  operation.Set("subcategory", op.Subcategory);
  operation.Set("amount", op.Amount);
  // An amount of 30 with 20 lost to the cap gives 50. The sum is formed in 64 bits, so it can't
  // overflow.
  operation.Set("potential_amount", op.PotentialAmount());
  operation.Set("lost_amount", op.LostAmount);
  operation.Set("type", op.ResourceName);
  AttrDic item = SectionOf(data, "item");
  item.Set("reference", op.ItemId);
  item.Set("reference2", op.ItemId2);
  // The sign picks the event name, and an amount of 0 counts as earning.
  TrackEvent(Engine::Format(op.Amount < 0 ? EventNameResourceSpending : EventNameResourceEarning, op.ResourceName),
             data);
}

bool VeltraneEventTracker::Send() {
  if (_sending) {
    // However many sends are asked for during a round, they lead to one more round after it.
    _sendPending = true;
    return false;
  }
  (void)RunRound();
  return true;
}

Engine::Task<> VeltraneEventTracker::RunRound() {
  _sending = true;
  // The round works on copies of the list. The events stay in _pendingEvents until Finish, and
  // those tracked meanwhile wait for the next round.
  EventList unauthorized, authorized;
  for (const auto& pending : _pendingEvents)
    (IsUnauthorized(pending->Name()) ? unauthorized : authorized).push_back(pending);
  for (const auto& pending : authorized) {
    // Only events without a number get one, so a repeated event keeps its own. Three new events
    // may take 1, 2 and 3; if their call is unavailable, they go again as 1, 2 and 3, and a fourth
    // gets 4.
    if (pending->Number() == ServerEvents::Event::kNoNumber) pending->SetNumber(_lastEventNum++);
  }
  // Both calls are started before either is awaited, so that neither waits for the other's answer.
  const Engine::Task<> first = SendBatch(std::move(unauthorized), false);
  const Engine::Task<> second = SendBatch(std::move(authorized), true);
  co_await first;
  co_await second;
  _sending = false;
  if (std::exchange(_sendPending, false) && !_isDisposed) Send();
}

Engine::Task<> VeltraneEventTracker::SendBatch(EventList batch, bool isAuthorized) {
  // Remembered from before the call, since the session can change until the answer arrives.
  const std::uint64_t sessionId = _userService->SessionId();
  // Without a session the authorized events simply stay pending.
  if (batch.empty() || (isAuthorized && sessionId == 0)) co_return;
  const BackgroundTask background;
  // Taken now because Reset replaces the source: asking the member after the wait would give the
  // new token, which isn't cancelled.
  const Engine::CancellationToken token = _cancellationTokenSource.Token();
  try {
    co_await StartCall(batch, isAuthorized);
    Finish(batch, Error());
  } catch (const RpcException& failure) {
    // Reset cancelled the session's call, so its events stay pending, already stripped of their
    // numbers.
    if (_isDisposed || (isAuthorized && token.IsCancelled())) co_return;
    RpcExceptionExtensions::LogAsWarning(failure, isAuthorized ? "Track" : "UnauthorizedTrack");
    OnBatchFailed(batch, sessionId, RpcExceptionExtensions::GetError(failure));
  } catch (const std::exception& failure) {  // later rounds must still run
    // An exception that got out of here would end RunRound before it clears _sending, and every
    // later Send would only mark itself as pending.
    LogX(failure);
  }
}

template <class Request>
Request VeltraneEventTracker::CreateRequest(const EventList& batch) const {
  Request request;
  *request.mutable_context() = _grpcRequestContext->Create();
  *request.mutable_common_data()->mutable_ts() = TimestampExtensions::Now();
  // Goes along with the time of sending, while each event carries the time at which it was made.
  request.mutable_common_data()->set_dts(CurrentSyncedOffset());
  // The events must be ServerEvents::Event objects; the cast throws std::bad_cast for another
  // IEvent.
  for (const auto& event : batch)
    *request.add_events() = dynamic_cast<const ServerEvents::Event&>(*event).TrackedEvent();
  return request;
}

Engine::Task<google::protobuf::Empty> VeltraneEventTracker::StartCall(const EventList& batch, bool isAuthorized) {
  CallOptions options{.Timeout = Timeout};
  if (!isAuthorized) {
    return _trackServiceClient->UnauthorizedTrackAsync(CreateRequest<Rpc::Track_UnauthorizedRequest>(batch), options);
  }
  // Only the session's call gets the token, so Reset leaves a call without the session running.
  options.Token = _cancellationTokenSource.Token();
  return _trackServiceClient->TrackAsync(CreateRequest<Rpc::Track_AuthorizedRequest>(batch), options);
}

void VeltraneEventTracker::OnBatchFailed(const EventList& batch, std::uint64_t sessionId, const Rpc::Error& error) {
  if (error.has_unavailable_error() || error.has_cancelled_error()) return;  // they go again with a later round
  const Error outcome = ErrorExtensions::ToError(error);
  Finish(batch, outcome);
  // A lost session counts only if it is still the current one: when a call made in session 7 fails
  // after session 8 has begun, the error says nothing about session 8.
  if (error.has_rpc_error() || (error.has_session_lost_error() && sessionId == _userService->SessionId())) {
    RunGuarded([&] { _generalError.Raise(outcome); });
  }
}

void VeltraneEventTracker::Finish(const EventList& batch, const Error& outcome) {
  // Compares pointers, not contents, so two events with the same name and data remain distinct.
  const std::unordered_set finished(batch.begin(), batch.end());
  // Removal comes before the delegates, which may track new events and so change the list. Forced
  // events aren't in it, so nothing is removed for them.
  std::erase_if(_pendingEvents, [&](const auto& pending) { return finished.contains(pending); });
  // The outcome is also passed on success, as a default Error, and the pointer is valid only
  // during the call.
  for (const auto& event : batch) RunGuarded([&] { event->ResponseDelegate()(&outcome); });
}

}  // namespace Veltrane
