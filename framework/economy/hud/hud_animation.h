#pragma once

#include "framework/ui/motion/ending_animation.h"

namespace Engine {
class TimelineDirector;
class TweenAnimation;
}  // namespace Engine

namespace Veltrane {

/// The way a HUD element comes or goes.
class HudAnimation : public EndingAnimation {
 public:
  static void Describe(Engine::TypeBuilder<HudAnimation>& type) { type.Base<EndingAnimation>(); }
};

class GlidewerkHudAnimation final : public HudAnimation {
 public:
  static void Describe(Engine::TypeBuilder<GlidewerkHudAnimation>& type);

 protected:
  void OnPlay() override;
  void OnSkip() override;
  void StopAnimationImpl() override;

 private:
  Engine::Ref<Engine::TweenAnimation> _animation;
};

/// Plays the TimelineDirector beside it.
class TimelineHudAnimation final : public HudAnimation {
 public:
  static void Describe(Engine::TypeBuilder<TimelineHudAnimation>& type) { type.Base<HudAnimation>(); }

  using HudAnimation::PlayAnimation;
  /// From this second of the timeline.
  void PlayAnimation(double time);

  // For authoring tools: each is true when the set-up is wrong.
  bool ValidatePlayOnAwakeFalse() const;
  bool ValidateParentHudElement() const;

 protected:
  void OnPlay() override;
  void OnSkip() override;
  void StopAnimationImpl() override;

 private:
  Engine::TimelineDirector& Director() const;
  void OnStopped();
};

/// Shows and hides a HUD element with its two animations, either of which may be missing. It starts in its designed
/// state, without animation.
class HudElementAnimator final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<HudElementAnimator>& type);

  Engine::Action ShowAnimationEnd, HideAnimationEnd;

  bool IsShown() const { return _isShown; }
  void PlayShowAnimation(bool skipAnimation) { Play(true, skipAnimation); }
  void PlayHideAnimation(bool skipAnimation) { Play(false, skipAnimation); }

 protected:
  void OnAwake() override;

 private:
  void Play(bool show, bool skipAnimation);

  Engine::Ref<HudAnimation> _showAnimation, _hideAnimation;
  bool _isShown = true;  // before it wakes: the state that it wakes in
};

}  // namespace Veltrane
