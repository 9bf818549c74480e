/*
 * Plays the show and hide animations of HUD elements, by tween or by timeline, and chooses between
 * them. HudElementAnimator keeps the shown state, stops the opposite animation and starts the
 * wanted one with the matching end action. Both kinds of animation attach a handler to their
 * player before they start it, and that handler leads to End, on a skip as well.
 */
#include "framework/economy/hud/hud_animation.h"

#include "engine/motion/animation/tween_animation.h"
#include "engine/motion/timeline/timeline_director.h"
#include "framework/economy/hud/hud_element.h"

namespace Veltrane {

void GlidewerkHudAnimation::Describe(Engine::TypeBuilder<GlidewerkHudAnimation>& type) {
  type.Base<HudAnimation>().Field("animation", &GlidewerkHudAnimation::_animation);
}

void GlidewerkHudAnimation::OnPlay() {
  // Removed before it is added, so that replays do not stack up subscriptions and call End several
  // times.
  _animation->Completed -= Engine::Method<&GlidewerkHudAnimation::End>(this);
  _animation->Completed += Engine::Method<&GlidewerkHudAnimation::End>(this);
  _animation->Restart();
}

void GlidewerkHudAnimation::OnSkip() {
  // Attaches End first, so that it is in place when the tween completes.
  OnPlay();
  _animation->Complete();
}

void GlidewerkHudAnimation::StopAnimationImpl() {
  if (_animation->IsPlaying()) _animation->Complete();
}

Engine::TimelineDirector& TimelineHudAnimation::Director() const {
  return Host().Need<Engine::TimelineDirector>();
}

bool TimelineHudAnimation::ValidatePlayOnAwakeFalse() const {
  return Director().AutoPlay;
}

bool TimelineHudAnimation::ValidateParentHudElement() const {
  // An inactive host is not reported.
  return Host().IsActive() && !Host().GetComponentInParent<HudElement>();
}

void TimelineHudAnimation::OnPlay() {
  PlayAnimation(Director().InitialTime());
}

void TimelineHudAnimation::OnSkip() {
  PlayAnimation(Director().Duration());
}

void TimelineHudAnimation::StopAnimationImpl() {
  Director().Stop();
}

void TimelineHudAnimation::PlayAnimation(double time) {
  Engine::TimelineDirector& director = Director();
  director.Stopped -= Engine::Method<&TimelineHudAnimation::OnStopped>(this);
  director.Stopped += Engine::Method<&TimelineHudAnimation::OnStopped>(this);
  director.PlayFrom(time);
}

// Settles the timeline on its final pose: one of 2 seconds that stopped at 0.7 is evaluated at 2.
// The time then returns to the start without another Evaluate, so the final pose stays on screen.
void TimelineHudAnimation::OnStopped() {
  Engine::TimelineDirector& director = Director();
  director.Stopped -= Engine::Method<&TimelineHudAnimation::OnStopped>(this);
  director.SetTime(director.Duration());  // it may have been hidden halfway
  director.Evaluate();
  director.SetTime(director.InitialTime());  // for the next Play
  End();
}

void HudElementAnimator::Describe(Engine::TypeBuilder<HudElementAnimator>& type) {
  type.Base<Engine::Component>()
      .Field("showAnimation", &HudElementAnimator::_showAnimation)
      .Field("hideAnimation", &HudElementAnimator::_hideAnimation)
      .Field("initialShownState", &HudElementAnimator::_isShown);
}

void HudElementAnimator::OnAwake() {
  _isShown = !_isShown;  // or Play would see no change
  Play(!_isShown, true);
}

void HudElementAnimator::Play(bool show, bool skipAnimation) {
  // The state changes before any animation runs, so a repeated request ends here and does not
  // restart one.
  if (std::exchange(_isShown, show) == show) return;
  if (const auto& opposite = show ? _hideAnimation : _showAnimation) opposite->StopAnimation();
  const auto& animation = show ? _showAnimation : _hideAnimation;
  const Engine::Action end = show ? ShowAnimationEnd : HideAnimationEnd;
  // Without an animation the change is over at once, so the end action runs now.
  if (!animation) return end();
  skipAnimation ? animation->SkipAnimation(end) : animation->PlayAnimation(end);
}

}  // namespace Veltrane
