/*
 * Two observers that steer the command queue's auto sync: one switches it on around a Send, the
 * other holds it off from the trigger until completion or reset. Without a queue they do nothing.
 */
#include "framework/tutorial/observers/syncing_tutorial_observers.h"

#include "framework/backend/sync/command_queue.h"

namespace Veltrane {

SyncWhenTriggeredTutorialObserver::SyncWhenTriggeredTutorialObserver(ICommandQueue* commandQueue)
    : _commandQueue(commandQueue) {}

void SyncWhenTriggeredTutorialObserver::OnTriggered(ITutorial&) {
  if (!_commandQueue) return;
  const bool wasEnabled = _commandQueue->AutoSyncEnabled();
  _commandQueue->SetAutoSyncEnabled(true);
  _commandQueue->Send();
  _commandQueue->SetAutoSyncEnabled(wasEnabled);
}

NonSyncingTutorialObserver::NonSyncingTutorialObserver(ICommandQueue* commandQueue) : _commandQueue(commandQueue) {}

void NonSyncingTutorialObserver::OnTriggered(ITutorial&) {
  if (!_commandQueue) return;
  if (!_previousAutoSyncState) _previousAutoSyncState = _commandQueue->AutoSyncEnabled();  // not our own "off"
  _commandQueue->SetAutoSyncEnabled(false);
}

void NonSyncingTutorialObserver::Restore() {
  // Taking the value out makes the restore happen once: a reset after completion, or without a
  // trigger before it, changes nothing.
  const std::optional<bool> previous = std::exchange(_previousAutoSyncState, std::nullopt);
  if (previous && _commandQueue) _commandQueue->SetAutoSyncEnabled(*previous);
}

}  // namespace Veltrane
