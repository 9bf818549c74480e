#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/component.h"

namespace Engine {
class CanvasGroup;
}

namespace Zelkin {

/// Lets the wheel grow in with a level, and fade with it.
class LetterSelectorAnimator final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<LetterSelectorAnimator>& type);

  void PlayIntroAnim(float duration);
  void PlayOutAnim(float duration);

 private:
  Engine::Ref<Engine::CanvasGroup> _wheelContainer;
  Engine::Tween _animation;
};

}  // namespace Zelkin
