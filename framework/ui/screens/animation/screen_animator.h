#pragma once

#include "framework/ui/screens/animation/animable_screen.h"

namespace Veltrane {

class IScreenAnimatorHandler {
 public:
  virtual ~IScreenAnimatorHandler() = default;
  virtual void OnAnimationIn(bool skipAnimation) = 0;
  virtual void OnAnimationOut(bool skipAnimation) = 0;
};

/// "ScreenAnimator": { "in": "@In", "out": "@Out" }. A side without an animation ends inside the call.
class ScreenAnimator final : public Engine::Component, public IScreenAnimatorHandler {
 public:
  static void Describe(Engine::TypeBuilder<ScreenAnimator>& type);

  Engine::Action AnimationInEnd, AnimationOutEnd;

  void OnAnimationIn(bool skipAnimation) override;
  /// An animation in that still runs is stopped, and its end is never reported.
  void OnAnimationOut(bool skipAnimation) override;

 private:
  static void Run(AnimableScreen* animation, bool skip, const Engine::Action& end);

  Engine::Ref<AnimableScreen> _animationIn, _animationOut;
};

}  // namespace Veltrane
