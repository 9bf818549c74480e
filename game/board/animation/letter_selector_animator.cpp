/*
 * Grows and fades the wheel in, and fades it out again, by tweening its canvas group. Both
 * directions share one tween handle, so starting one ends the other.
 */
#include "game/board/animation/letter_selector_animator.h"

#include "engine/motion/transform_tweens.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/motion/ui_tweens.h"

namespace Zelkin {

void LetterSelectorAnimator::Describe(Engine::TypeBuilder<LetterSelectorAnimator>& type) {
  type.Base<Component>().Field("wheelContainer", &LetterSelectorAnimator::_wheelContainer);
}

void LetterSelectorAnimator::PlayIntroAnim(float duration) {
  // Must come before the container is switched on: a fade-out left running would switch it off
  // again at its end.
  _animation.Kill();
  _wheelContainer->Host().SetActive(true);
  // The alpha is not reset, so the fade goes on from wherever it stands.
  _wheelContainer->Transform().SetLocalScale({0, 0, 1});
  _animation = Engine::Sequence()
                   .Append(Engine::FadeTo(*_wheelContainer, 1, duration))
                   .Join(Engine::ScaleTo(_wheelContainer->Transform(), 1, duration).SetEase(Engine::Ease::OutBack))
                   .SetId("WheelAppearing");
}

void LetterSelectorAnimator::PlayOutAnim(float duration) {
  _animation.Kill();
  _animation = Engine::FadeTo(*_wheelContainer, 0, duration)
                   .OnComplete(Engine::Tied(this, [this] { _wheelContainer->Host().SetActive(false); }))
                   .SetId("WheelDisappearing");
}

}  // namespace Zelkin
