#include "framework/ui/motion/ending_animation.h"

namespace Veltrane {

void EndingAnimation::PlayAnimation() {
  OnStarting(false);
  OnPlay();
}

void EndingAnimation::SkipAnimation() {
  OnStarting(true);
  OnSkip();
}

void EndingAnimation::PlayAnimation(Engine::Action endAnimationCallback) {
  EndAnimation = std::move(endAnimationCallback);
  PlayAnimation();
}

void EndingAnimation::SkipAnimation(Engine::Action endAnimationCallback) {
  EndAnimation = std::move(endAnimationCallback);
  SkipAnimation();
}

void EndingAnimation::StopAnimation() {
  EndAnimation = nullptr;
  StopAnimationImpl();
}

}  // namespace Veltrane
