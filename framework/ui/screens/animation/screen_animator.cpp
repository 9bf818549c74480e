/*
 * Starts a screen's entrance or exit and passes along the Action that reports its end, so a
 * skipped or absent animation reports through the same path as a played one.
 */
#include "framework/ui/screens/animation/screen_animator.h"

namespace Veltrane {

void ScreenAnimator::Describe(Engine::TypeBuilder<ScreenAnimator>& type) {
  type.Base<Engine::Component>()
      .Field("in", &ScreenAnimator::_animationIn)
      .Field("out", &ScreenAnimator::_animationOut);
}

void ScreenAnimator::OnAnimationIn(bool skipAnimation) {
  Run(_animationIn.Get(), skipAnimation, AnimationInEnd);
}

void ScreenAnimator::OnAnimationOut(bool skipAnimation) {
  // A late end of the entrance would make the screen interactable while it leaves.
  if (_animationIn) _animationIn->StopAnimation();
  Run(_animationOut.Get(), skipAnimation, AnimationOutEnd);
}

void ScreenAnimator::Run(AnimableScreen* animation, bool skip, const Engine::Action& end) {
  if (!animation) return end();
  if (skip) return animation->SkipAnimation(end);
  animation->PlayAnimation(end);
}

}  // namespace Veltrane
