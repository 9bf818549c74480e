#include "framework/ui/motion/ending_animation.h"

namespace Veltrane {

void EndingAnimation::PlayAnimation(Engine::Action endAnimationCallback) {
  EndAnimation = std::move(endAnimationCallback);
  OnStarting(false);
  OnPlay();
}

void EndingAnimation::SkipAnimation(Engine::Action endAnimationCallback) {
  EndAnimation = std::move(endAnimationCallback);
  OnStarting(true);
  OnSkip();
}

void EndingAnimation::StopAnimation() {
  EndAnimation = nullptr;
  StopAnimationImpl();
}

}  // namespace Veltrane
