/*
 * Collects the sends that the game asks for and turns them into at most one SendNow at the end of
 * a frame, followed by SendDue if the timer has fired. Init hooks the queue to the frame loop and
 * the app events, and Dispose undoes this. Loading a game starts the timer; a restart stops it,
 * sends what is left and resets the queue.
 */
#include "framework/backend/sync/base_command_queue.h"

#include <google/protobuf/any.pb.h>

#include "engine/frame/loop.h"
#include "framework/core/appevents/app_events.h"
#include "framework/util/log/guarded.h"

namespace Veltrane {

using Engine::Method;

void BaseCommandQueue::Describe(Engine::TypeBuilder<BaseCommandQueue>& type) {
  type.Required(&BaseCommandQueue::_updateScheduler)
      .Required(&BaseCommandQueue::_appEvents)
      .Initializer(&BaseCommandQueue::Init);
}

void BaseCommandQueue::Init() {
  Engine::Loop::Current().During(Engine::Phase::Send) += Method<&BaseCommandQueue::OnEndOfFrame>(this);
  _appEvents->WillGoBackground().Add(AppMoment::SendCommands, Method<&BaseCommandQueue::OnWillGoBackground>(this));
  _appEvents->GameWillRestart().Add(AppMoment::SendCommands, Method<&BaseCommandQueue::OnGameWillRestart>(this));
  _appEvents->GameWasLoaded().Add(StartPriority, Method<&BaseCommandQueue::OnGameWasLoaded>(this));
}

void BaseCommandQueue::Dispose() {
  Stop();
  // Drops the waiting callbacks without running them, before Reset can get to them.
  _sendFinish.clear();
  Reset();
  _autoSync = nullptr;
  // Init uses _appEvents unchecked, so null means that it never subscribed.
  if (!_appEvents) return;
  Engine::Loop::Current().During(Engine::Phase::Send) -= Method<&BaseCommandQueue::OnEndOfFrame>(this);
  _appEvents->WillGoBackground().Remove(Method<&BaseCommandQueue::OnWillGoBackground>(this));
  _appEvents->GameWillRestart().Remove(Method<&BaseCommandQueue::OnGameWillRestart>(this));
  _appEvents->GameWasLoaded().Remove(Method<&BaseCommandQueue::OnGameWasLoaded>(this));
}

void BaseCommandQueue::Start() {
  if (!_running) StartTimer();
}

void BaseCommandQueue::StartTimer() {
  _running = true;
  // A changed interval reaches the scheduler only here.
  _updateScheduler->Add(this, static_cast<float>(_sendInterval));
}

void BaseCommandQueue::Stop() {
  if (std::exchange(_running, false)) _updateScheduler->Remove(this);
  // Forgets a tick that came earlier in this frame, or OnEndOfFrame would still send it.
  _isDue = false;
}

void BaseCommandQueue::OnEndOfFrame() {
  SendIfRequested();
  if (std::exchange(_isDue, false)) SendDue();
}

void BaseCommandQueue::Send(Engine::Action finish) {
  _sendFinish.push_back(std::move(finish));
  // One request made with automatic sync on is enough for the shared send to carry the state.
  _isSyncRequested |= _autoSyncEnabled;
}

void BaseCommandQueue::SendIfRequested() {
  if (!PendingSend() || !CanSend()) return;
  // Both are emptied before the call, so a Send made during it counts towards the next one. When
  // CanSend refuses, they stay for a later frame.
  SendNow(std::exchange(_isSyncRequested, false), std::exchange(_sendFinish, {}));
}

void BaseCommandQueue::EndRequests() {
  _isSyncRequested = false;
  for (const Engine::Action& action : std::exchange(_sendFinish, {})) RunGuarded(action);
}

void BaseCommandQueue::SendAtOnce() {
  Send();
  SendIfRequested();
}

void BaseCommandQueue::OnGameWasLoaded() {
  if (!_running) Start();
}

void BaseCommandQueue::OnGameWillRestart() {
  const bool wasEnabled = std::exchange(_autoSyncEnabled, false);
  if (_running) {
    Stop();
    SendLast();
  }
  Reset();
  // Off before and switched on by a callback gives on; on before gives on, whatever the callbacks
  // did.
  _autoSyncEnabled |= wasEnabled;  // a callback may have switched it on again
}

std::optional<google::protobuf::Any> BaseCommandQueue::SaveSnapshot() const {
  std::optional<Any> snapshot;
  RunGuarded([&] { snapshot = _autoSync(); });
  return snapshot;
}

}  // namespace Veltrane
