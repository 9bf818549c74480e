/*
 * Builds one tween sequence step by step and drives a skeleton graphic with it. Play opens the
 * sequence, the chained calls append to it, and StopAnimation finishes and drops it. Apart from
 * that, it keeps one callback that tells when the skeleton has its data.
 */
#include "framework/assets/skeletons/skelda_animation_controller.h"

#include "engine/skeleton/skeleton_graphic.h"

namespace Veltrane {

namespace {
// A missing graphic and missing skeleton data both give null, so callers need a single check.
const Engine::SkeletonClip* FindClip(const Engine::SkeletonGraphic* graphic, const std::string& name) {
  return graphic && graphic->Skeleton.Data() ? graphic->Skeleton.Data()->FindAnimation(name) : nullptr;
}
}  // namespace

void SkeldaAnimationController::Describe(Engine::TypeBuilder<SkeldaAnimationController>& type) {
  type.Base<Component>().Field("skeldaSkeleton", &SkeldaAnimationController::_skeldaSkeleton);
}

// The skeleton field must be set before this is called; IsSkeldaAnimationReady tests that along
// with the data.
Engine::SceneObject& SkeldaAnimationController::SkeldaObject() const {
  return _skeldaSkeleton->Host();
}

bool SkeldaAnimationController::IsSkeldaAnimationReady() const {
  return _skeldaSkeleton && _skeldaSkeleton->Skeleton.Data();
}

float SkeldaAnimationController::GetAnimationDuration(const std::string& clipName) const {
  const Engine::SkeletonClip* clip = FindClip(_skeldaSkeleton.Get(), clipName);
  return clip ? clip->Duration : 0;
}

void SkeldaAnimationController::SetOnSkeldaAnimationReady(Engine::Action callback) {
  // Stored before the check, so that a skeleton that is there already calls the new callback and
  // not the old one.
  _onSkeldaAnimationReady = std::move(callback);
  if (IsSkeldaAnimationReady()) AnimationReady();
}

void SkeldaAnimationController::AnimationReady() const {
  const Engine::Action callback = _onSkeldaAnimationReady;  // it may replace itself
  callback();
}

SkeldaAnimationController& SkeldaAnimationController::Play(std::string_view id) {
  StopAnimation();
  _animation.emplace().SetId(id).SetTarget(*this);
  return *this;
}

void SkeldaAnimationController::StopAnimation() {
  // The member is emptied before Kill runs the remaining steps. A callback among them that calls
  // StopAnimation finds nothing to kill, and what it appends without a new Play is dropped.
  if (const auto animation = std::exchange(_animation, std::nullopt)) animation->Kill(true);
}

SkeldaAnimationController& SkeldaAnimationController::DoAnimation(const std::string& clipName, bool loop,
                                                                  float mixDuration) {
  Engine::SkeletonGraphic* graphic = _skeldaSkeleton.Get();
  const Engine::SkeletonClip* clip = FindClip(graphic, clipName);
  // The object's activity counts at the time of appending, not when the step comes up. A skipped
  // animation adds no wait either, so later steps move forward.
  if (!clip || !Host().IsActive()) return *this;
  // The clip is set as a step of the sequence, followed by a wait of its full length. Clips of 2
  // and 3 seconds start at 0 and 2, and a callback after them runs at 5; the mix duration adds
  // nothing.
  DoCallback(Engine::Tied(graphic, [=] { graphic->Skeleton.SetAnimation(clipName, loop, mixDuration); }));
  return DoWait(clip->Duration);
}

SkeldaAnimationController& SkeldaAnimationController::DoWait(float seconds) {
  if (_animation) _animation->Wait(seconds);
  return *this;
}

SkeldaAnimationController& SkeldaAnimationController::DoCallback(Engine::Action callback) {
  if (_animation) _animation->Call(std::move(callback));
  return *this;
}

SkeldaAnimationController& SkeldaAnimationController::Append(const Engine::Tween& tween) {
  if (_animation) _animation->Append(tween);
  return *this;
}

// Looks at the member anew each frame: a Play during the wait makes it wait for the new sequence
// too, and StopAnimation ends it.
Engine::Routine SkeldaAnimationController::WaitForCompletion() const {
  while (_animation && _animation->IsActive() && !_animation->IsComplete()) co_yield Engine::Routine::NextFrame{};
}

}  // namespace Veltrane
