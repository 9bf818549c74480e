#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

namespace Engine {
class TweenAnimation;
}

namespace Zelkin {

/// Moves the gauge. Intro, exit and break replace each other; the animation of a new value plays beside them.
class ComboScoreAnimator final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ComboScoreAnimator>& type);

  void PlayIntro() { PlayBodyAnimation(*_introAnimation); }
  void PlayExit() { PlayBodyAnimation(*_exitAnimation); }
  void PlayBreak() { PlayBodyAnimation(*_breakAnimation); }
  void PlayOnCombo();

 private:
  void PlayBodyAnimation(Engine::TweenAnimation& animation);

  Engine::Ref<Engine::TweenAnimation> _introAnimation, _exitAnimation, _breakAnimation, _newComboValueAnimation;
  Engine::Ref<Engine::TweenAnimation> _currentBodyAnimation;
};

/// The gauge of a run: it shows one of its steps, from the first combo until the run ends.
class ComboScoreController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ComboScoreController>& type);

  void Init(bool comboEnabled);
  void OnCombo(int combo);
  void OnComboStop(bool comboBreak);
  /// The most travel points that one word can bring.
  int MaxComboScore() const { return static_cast<int>(_scoreVisualImages.size()); }

 private:
  void SetVisualState(int index);

  Engine::Ref<ComboScoreAnimator> _comboScoreAnimator;
  Engine::Ref<Engine::SceneObject> _visualsContainer, _comboLabel;
  std::vector<Engine::Ref<Engine::SceneObject>> _scoreVisualImages;
  bool _comboActive = false;
};

}  // namespace Zelkin
