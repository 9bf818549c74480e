/*
 * Decides when the hint arrow comes and goes. Update counts a timer down while the state is
 * ACTIVATING and up while it is ACTIVE; a timer running out, or enough wrong words, moves the
 * state on. A normal exit passes through DEACTIVATING until the arrow's shrinking tween completes
 * and starts the next wait. Word results feed or reset the fail count, and screens shown over the
 * board hold the countdown through named locks.
 */
#include "game/board/hints/hint_manager.h"

#include "engine/frame/loop.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/board/context/board_context.h"
#include "game/board/hints/hint_arrow_controller.h"
#include "game/model/config/game_config.h"
#include "game/model/validation/word_validation_manager.h"

namespace Zelkin {

using Engine::Method;

HintManager::HintManager(BoardContext& board, const Veltrane::UIScreen& boardScreen, Views views)
    : _views(std::move(views)), _boardScreen(&boardScreen) {
  const GameConfig& config = board.GameConfig();
  // Leaving here keeps the state at FEATURE_DEACTIVATE with no event subscribed, and ActivateHint
  // and DeactivateHint do nothing in that state.
  if (!_views.ArrowPrefab || !_views.HintLayer || !_views.Target || !config.GetGlobal("hints_active").ToBool()) return;
  _failsBeforeHint = config.GetGlobal("fail_count_before_hint").ToInt();
  _hintActiveDuration = config.GetGlobal("hint_duration").ToFloat();
  _hintRepeatActivationDuration = config.GetGlobal("hint_repeat_activation_timer").ToFloat();
  _nextActivationDuration = _hintActivationDuration = config.GetGlobal("hint_activation_timer").ToFloat();
  SetActivating();

  board.WordValidationManager().OnWordValidated() += Method<&HintManager::OnWordValidated>(this);
  board.OnSceneUpdate += Method<&HintManager::Update>(this);
  Veltrane::IUIScreenManager& screens = *Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
  screens.ShownScreen += Method<&HintManager::OnScreenShown>(this);
  screens.HiddenScreen += Method<&HintManager::OnScreenHidden>(this);
  // Hiding and removal share a handler, since erasing a name that is already gone from the set has
  // no effect.
  screens.RemovedScreen += Method<&HintManager::OnScreenHidden>(this);
}

void HintManager::OnScreenShown(Veltrane::UIScreen& screen) {
  if (&screen != _boardScreen && !screen.Floats()) AddLock(screen.Host().Name, DeactivationType::IMMEDIATE);
}

void HintManager::OnScreenHidden(Veltrane::UIScreen& screen) {
  RemoveLock(screen.Host().Name);
}

// Locks form a set: adding a name twice holds one lock, and one RemoveLock releases it. Only the
// first lock takes the arrow down.
void HintManager::AddLock(const std::string& locker, DeactivationType deactivationType) {
  if (_locks.empty()) DeactivateHint(deactivationType);
  _locks.insert(locker);
}

void HintManager::SetActivating() {
  _currentState = State::ACTIVATING;
  // The queued wait is used once and the repeat wait takes its place. With waits of 20 and 8
  // seconds the first countdown is 20 and later ones are 8, until a right word queues 20 again.
  _timer = std::exchange(_nextActivationDuration, _hintRepeatActivationDuration);
}

void HintManager::Update() {
  // A lock freezes the timer without resetting it: with 5 seconds left, the countdown resumes at 5
  // once the last lock is gone.
  if (_currentState == State::ACTIVATING && _locks.empty()) {
    _timer -= Engine::Time::Delta();
    if (_timer < 0) ActivateHint();
  } else if (_currentState == State::ACTIVE) {
    _timer += Engine::Time::Delta();
    // A negative duration turns the time limit off; the arrow then still leaves when its target
    // becomes inactive.
    const bool isOver = _hintActiveDuration >= 0 && _timer > _hintActiveDuration;
    if (isOver || !_views.Target->Host().IsActive()) DeactivateHint(DeactivationType::STANDARD);
  }
}

void HintManager::ActivateHint() {
  if (_currentState == State::FEATURE_DEACTIVATE) return;
  _currentFailCountValue = 0;
  // Has to be set before the target is checked below, because DeactivateHint ignores calls in any
  // state but ACTIVE.
  _currentState = State::ACTIVE;
  _timer = 0;
  if (!_arrow) _arrow = &Engine::Instantiate(*_views.ArrowPrefab, _views.HintLayer.Get());
  _arrow->Host().SetActive(true);
  if (!_views.Target->Host().IsActive()) {
    _arrow->HideNow();  // or it would be seen to leave
    return DeactivateHint(DeactivationType::STANDARD);
  }
  _arrow->PointAt(*_views.Target);
  HintActivated.Raise();
}

void HintManager::DeactivateHint(DeactivationType deactivationType) {
  if (_currentState != State::ACTIVE || !_arrow) return;
  // The immediate way skips the shrinking tween and DEACTIVATING, so the next countdown is set up
  // at once.
  if (deactivationType == DeactivationType::IMMEDIATE) {
    _arrow->HideNow();
    return SetActivating();
  }
  _currentState = State::DEACTIVATING;
  _arrow->Disappear().OnComplete(Method<&HintManager::SetActivating>(this));
  HintDeactivated.Raise();
}

void HintManager::SetCurrentFailCount(int count) {
  _currentFailCountValue = count;
  // With a limit of 3, the third miss in a row calls ActivateHint, which sets the count back to 0
  // when it shows the arrow.
  if (count >= _failsBeforeHint) ActivateHint();
}

void HintManager::OnWordValidated(WordValidationResult result, bool, const std::string&) {
  // Only a word newly found on the board or as a bonus counts as progress; other results, repeats
  // included, add a miss.
  if (result == WordValidationResult::InBoard || result == WordValidationResult::InBonus) return OnActionDone();
  SetCurrentFailCount(_currentFailCountValue + 1);
}

void HintManager::OnActionDone() {
  SetCurrentFailCount(0);
  // Must come before SetActivating, which takes its wait from here. If the arrow is showing, it
  // leaves first and the full wait follows.
  _nextActivationDuration = _hintActivationDuration;
  if (_currentState == State::ACTIVATING) return SetActivating();
  DeactivateHint(DeactivationType::STANDARD);
}

}  // namespace Zelkin
