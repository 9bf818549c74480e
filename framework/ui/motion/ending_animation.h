#pragma once

#include "engine/scene/component.h"

namespace Veltrane {

/// An animation that tells whoever started it when it has ended. Screens and HUD elements come and go with one.
class EndingAnimation : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<EndingAnimation>& type) { type.Base<Engine::Component>(); }

  Engine::Action EndAnimation;  // at every end, until it is replaced or the animation is stopped

  void PlayAnimation();
  void SkipAnimation();
  void PlayAnimation(Engine::Action endAnimationCallback);
  void SkipAnimation(Engine::Action endAnimationCallback);
  /// The end callback is dropped without being called.
  void StopAnimation();

 protected:
  /// Before it is played or skipped.
  virtual void OnStarting(bool /*skips*/) {}
  virtual void OnPlay() = 0;
  virtual void OnSkip() = 0;
  virtual void StopAnimationImpl() = 0;
  void End() {
    const Engine::Action end = EndAnimation;  // it may replace itself
    end();
  }
};

}  // namespace Veltrane
