#pragma once

#include "engine/scene/designer_event.h"
#include "engine/scene/scene_object.h"
#include "framework/ui/motion/ending_animation.h"

namespace Engine {
class CanvasGroup;
class TimelineDirector;
class TweenAnimation;
}  // namespace Engine

namespace Veltrane {

/// The way a screen comes or goes. It ends once a play, however many of its tweens report their end.
class AnimableScreen : public EndingAnimation {
 public:
  static void Describe(Engine::TypeBuilder<AnimableScreen>& type);

  bool EnableInteractionsWhilePlayingAnimations = false;
  Engine::DesignerEvent<> Started;  // also when the animation is skipped

  /// That of the screen it lies on.
  Engine::CanvasGroup* CachedCanvasGroup();

 protected:
  void OnStarting(bool skips) override;
  void End();

 private:
  Engine::Ref<Engine::CanvasGroup> _canvasGroup;
  bool _hasStarted = false;
};

/// Plays the TweenAnimation beside it, and ends with the longest tween that does not loop; at once without one.
///
///   "/In": { "GlidewerkAnimableScreen": {}, "TweenAnimation": { "field": "../CanvasGroup.alpha", "from": 0, "to": 1 } }
class GlidewerkAnimableScreen final : public AnimableScreen {
 public:
  static void Describe(Engine::TypeBuilder<GlidewerkAnimableScreen>& type);

 protected:
  void OnAwake() override;
  void OnPlay() override;
  void OnSkip() override;
  void StopAnimationImpl() override;

 private:
  void ResetTargets();

  bool _resetTransformBeforeAnimating = true;
  Engine::Ref<Engine::TweenAnimation> _tweens;
  bool _hasEnd = false;
};

/// Plays the TimelineDirector beside it, and ends when that stops.
class TimelineAnimableScreen final : public AnimableScreen {
 public:
  static void Describe(Engine::TypeBuilder<TimelineAnimableScreen>& type) { type.Base<AnimableScreen>(); }

 protected:
  void OnAwake() override;
  void OnEnable() override;
  void OnPlay() override;
  void OnSkip() override;
  void StopAnimationImpl() override;

 private:
  bool HasTimeline() const;

  Engine::Ref<Engine::TimelineDirector> _director;
};

}  // namespace Veltrane
