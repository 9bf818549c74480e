/*
 * Puts three kinds of engine animation behind one play and stop interface, which is also reachable
 * through the operations described here. Each call gets its player from Find, which looks on the
 * same object if none was set and keeps what it found. Ends come back through AnimationEnded: the
 * tween handle subscribes to its player at start, while the clip handle relies on
 * OnAnimationEndEvent being called.
 */
#include "framework/extras/ui/animation_handles.h"

#include "engine/motion/animation/animation_player.h"
#include "engine/motion/animation/tween_animation.h"
#include "engine/motion/timeline/timeline_director.h"

namespace Veltrane {

void AnimationHandleBase::Describe(Engine::TypeBuilder<AnimationHandleBase>& type) {
  type.Base<Engine::Component>()
      .Field("animationEnded", &AnimationHandleBase::AnimationEnded)
      .Operation("PlayAnimation", &AnimationHandleBase::Play)
      .Operation("StopAnimation", &AnimationHandleBase::Stop)
      .Operation("PlayAnimationId", &AnimationHandleBase::PlayId)
      .Operation("StopAnimationId", &AnimationHandleBase::StopId);
}

void GlidewerkAnimationHandle::Describe(Engine::TypeBuilder<GlidewerkAnimationHandle>& type) {
  type.Base<AnimationHandleBase>()
      .Field("animation", &GlidewerkAnimationHandle::_animation)
      .Field("animationId", &GlidewerkAnimationHandle::_animationId);
}

void GlidewerkAnimationHandle::OnStart() {
  Find(_animation).Completed += Engine::Tied(this, [this] { AnimationEnded.Raise(); });
}

void GlidewerkAnimationHandle::PlayAnimation(const Parameter& parameter) {
  // The handle's own id steps in only when no parameter was given: PlayId with an empty string
  // passes that empty string on, not _animationId.
  Find(_animation).Play(parameter.value_or(_animationId));
}

void GlidewerkAnimationHandle::StopAnimation(const Parameter& parameter) {
  Find(_animation).Pause(parameter.value_or(_animationId));
}

void TimelineAnimationHandle::Describe(Engine::TypeBuilder<TimelineAnimationHandle>& type) {
  type.Base<AnimationHandleBase>().Field("animation", &TimelineAnimationHandle::_animation);
}

// The id is ignored, so PlayAnimationId does the same as PlayAnimation.
void TimelineAnimationHandle::PlayAnimation(const Parameter&) {
  // Find has to come first, since it may be what fills _animation for the next line.
  Find(_animation).Evaluate();
  _animation->Play();
}

void TimelineAnimationHandle::StopAnimation(const Parameter&) {
  Find(_animation).Stop();
}

void EnjinAnimationHandle::Describe(Engine::TypeBuilder<EnjinAnimationHandle>& type) {
  type.Base<AnimationHandleBase>()
      .Field("animation", &EnjinAnimationHandle::_animation)
      .Operation("OnAnimationEndEvent", &EnjinAnimationHandle::OnAnimationEndEvent);
}

void EnjinAnimationHandle::PlayAnimation(const Parameter&) {
  Find(_animation).Play();
}

void EnjinAnimationHandle::StopAnimation(const Parameter&) {
  Find(_animation).Stop();
}

}  // namespace Veltrane
