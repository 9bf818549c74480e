#include "framework/ui/motion/ending_animation.h"

namespace Veltrane {

void EndingAnimation::PlayAnimation(Engine::Action endAnimationCallback) {
  EndAnimation = std::move(endAnimationCallback);
  OnStarting(false);
  PlayAnimation();
}

void EndingAnimation::SkipAnimation(Engine::Action endAnimationCallback) {
  EndAnimation = std::move(endAnimationCallback);
  OnStarting(true);
  SkipAnimation();
}

void EndingAnimation::StopAnimation() {
  EndAnimation = nullptr;
  StopAnimationImpl();
}

}  // namespace Veltrane
