#pragma once

#include <set>
#include <string>

#include "game/model/words/word_validation.h"

namespace Engine {
class RectTransform;
}
namespace Veltrane {
class UIScreen;
}

namespace Zelkin {

class BoardContext;
class HintArrowController;

/// Points an arrow at the hint button when the player is stuck: after some wrong words, or a time without a right one.
/// Named locks stop the clock; every screen over the board holds one.
class HintManager final : public Engine::Object {
 public:
  enum class State { FEATURE_DEACTIVATE = 0, ACTIVATING = 1, ACTIVE = 2, DEACTIVATING = 3 };
  enum class DeactivationType { STANDARD = 0, IMMEDIATE = 1 };
  struct Views {
    Engine::Ref<HintArrowController> ArrowPrefab;
    Engine::Ref<Engine::RectTransform> HintLayer, Target;
  };

  /// It stays off when a view is missing, or "hints_active" is false.
  HintManager(BoardContext& board, const Veltrane::UIScreen& boardScreen, Views views);

  void AddLock(const std::string& locker, DeactivationType deactivationType);
  void RemoveLock(const std::string& locker) { _locks.erase(locker); }
  int LockCount() const { return static_cast<int>(_locks.size()); }

  State CurrentState() const { return _currentState; }
  int CurrentFailCount() const { return _currentFailCountValue; }
  void SetCurrentFailCount(int count);
  void ActivateHint();
  void DeactivateHint(DeactivationType deactivationType);

  Engine::Event<> HintActivated, HintDeactivated;

 private:
  void Update();
  void SetActivating();
  void OnWordValidated(WordValidationResult result, bool userWritten, const std::string& word);
  void OnActionDone();
  void OnScreenShown(Veltrane::UIScreen& screen);
  void OnScreenHidden(Veltrane::UIScreen& screen);

  Views _views;
  const Veltrane::UIScreen* _boardScreen;
  int _failsBeforeHint = 0;
  float _hintActivationDuration = 0, _hintRepeatActivationDuration = 0;
  float _hintActiveDuration = 0;  // below 0: until something removes the arrow

  State _currentState = State::FEATURE_DEACTIVATE;
  Engine::Ref<HintArrowController> _arrow;
  std::set<std::string> _locks;
  int _currentFailCountValue = 0;
  float _nextActivationDuration = 0;
  float _timer = 0;  // down while it waits, up while the arrow is shown
};

}  // namespace Zelkin
