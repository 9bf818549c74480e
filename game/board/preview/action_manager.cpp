/*
 * Starts queued actions in order, drops them once finished, and lets one action wait for its turn
 * in two queues by counting the starts it still needs.
 */
#include "game/board/preview/action_manager.h"

namespace Zelkin {

class PooledAction::AdditionalStarter final : public PooledAction {
 public:
  explicit AdditionalStarter(std::shared_ptr<PooledAction> pooledAction) : _pooledAction(std::move(pooledAction)) {}
  bool IsFinished() const override { return _pooledAction->IsFinished(); }

 private:
  void StartImplementation() override { _pooledAction->CountStart(); }
  std::shared_ptr<PooledAction> _pooledAction;
};

void PooledAction::Start() {
  _isStarted = true;
  CountStart();
}

void PooledAction::CountStart() {
  if (--_startNeeded == 0) StartImplementation();
}

std::shared_ptr<PooledAction> PooledAction::GetAdditionalStarter() {
  // The count goes from 1 to 2, so the first start leaves 1 and the second runs the action. Call
  // this before it has run, or one more start would run it again.
  ++_startNeeded;
  return std::make_shared<AdditionalStarter>(Engine::Share(this));
}

void ActionManager::Update() {
  for (std::size_t index = 0; index < _actions.size();) {
    const std::shared_ptr<PooledAction> action = _actions[index];  // it may change the queue
    if (!action->IsStarted()) action->Start();
    if (action->IsFinished()) {
      // The index stays, since the next action moves into this place and can start in the same
      // update.
      std::erase(_actions, action);
    } else if (_behaviour == UpdateBehaviour::Pooled) {
      return;
    } else {
      ++index;
    }
  }
}

}  // namespace Zelkin
