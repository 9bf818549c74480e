#include "framework/ui/screens/animation/animable_screen.h"

#include "engine/motion/animation/tween_animation.h"
#include "engine/motion/timeline/timeline_director.h"
#include "engine/ui/canvas/canvas.h"
#include "framework/data/scene/transform_extension.h"
#include "framework/ui/screens/animation/screen_animator.h"

namespace Veltrane {

void AnimableScreen::Describe(Engine::TypeBuilder<AnimableScreen>& type) {
  type.Base<EndingAnimation>()
      .Field("enableInteractionsWhilePlaying", &AnimableScreen::EnableInteractionsWhilePlayingAnimations)
      .Field("started", &AnimableScreen::Started);
}

void AnimableScreen::OnStarting(bool skips) {
  _hasStarted = true;
  if (!skips && EnableInteractionsWhilePlayingAnimations && CachedCanvasGroup()) _canvasGroup->IsInteractable = true;
  Started.Raise();
}

void AnimableScreen::End() {
  if (std::exchange(_hasStarted, false)) EndingAnimation::End();
}

Engine::CanvasGroup* AnimableScreen::CachedCanvasGroup() {
  if (const auto* screen = _canvasGroup ? nullptr : Host().GetComponentInParent<ScreenAnimator>()) {
    _canvasGroup = screen->Host().GetComponent<Engine::CanvasGroup>();
  }
  return _canvasGroup.Get();
}

// ---------------------------------------------------------------- tweens

void GlidewerkAnimableScreen::Describe(Engine::TypeBuilder<GlidewerkAnimableScreen>& type) {
  type.Base<AnimableScreen>().Field("resetTransformBeforeAnimating",
                                    &GlidewerkAnimableScreen::_resetTransformBeforeAnimating);
}

void GlidewerkAnimableScreen::OnAwake() {
  _tweens = Host().GetComponent<Engine::TweenAnimation>();
  if (!_tweens) return;
  Engine::DesignedTween* longest = nullptr;
  float length = 0;
  for (Engine::DesignedTween& tween : _tweens->Tweens()) {
    if (tween.Loops != 1 || tween.Duration + tween.Delay <= length) continue;
    longest = &tween;
    length = tween.Duration + tween.Delay;
  }
  _hasEnd = longest != nullptr;
  if (longest) longest->Completed += Engine::Method<&GlidewerkAnimableScreen::End>(this);
  _tweens->Completed += Engine::Method<&GlidewerkAnimableScreen::End>(this);  // should the longest one be broken
}

void GlidewerkAnimableScreen::ResetTargets() {
  if (!_resetTransformBeforeAnimating) return;
  for (const Engine::DesignedTween& tween : _tweens->Tweens()) {
    const std::string_view path = tween.Field;
    const std::size_t slash = path.rfind('/');
    if (Engine::Type::Find(Engine::Split(path.substr(slash + 1), '.')[0])) continue;  // a component's field
    Engine::Transform* target = slash == path.npos ? &Transform() : Transform().Find(path.substr(0, slash));
    if (target) TransformExtension::ResetLocalTransform(*target);
  }
}

void GlidewerkAnimableScreen::OnPlay() {
  if (!_tweens) return End();
  ResetTargets();
  _tweens->Restart();
  if (!_hasEnd || !_tweens->IsPlaying()) End();
}

void GlidewerkAnimableScreen::OnSkip() {
  if (!_tweens) return End();
  ResetTargets();
  float longest = 0;
  for (const Engine::DesignedTween& tween : _tweens->Tweens()) {
    longest = std::max(longest, tween.Duration * static_cast<float>(tween.Loops));  // endless ones have -1
  }
  _tweens->GoTo(longest + 0.001f, true);  // 0 would be their start
  End();
}

void GlidewerkAnimableScreen::StopAnimationImpl() {
  if (_tweens && _tweens->IsPlaying()) _tweens->Complete();
}

// ---------------------------------------------------------------- timeline

void TimelineAnimableScreen::OnAwake() {
  _director = Host().GetComponent<Engine::TimelineDirector>();
  if (_director) _director->Stopped += Engine::Method<&TimelineAnimableScreen::End>(this);
}

void TimelineAnimableScreen::OnEnable() {
  if (!HasTimeline()) throw std::invalid_argument("playableAsset");
}

bool TimelineAnimableScreen::HasTimeline() const {
  return _director && _director->Timeline();
}

void TimelineAnimableScreen::OnPlay() {
  if (!HasTimeline()) return End();
  _director->PlayFrom(_director->InitialTime());
}

void TimelineAnimableScreen::OnSkip() {
  if (!HasTimeline()) return End();
  _director->PlayFrom(_director->Duration());
}

void TimelineAnimableScreen::StopAnimationImpl() {
  if (_director) _director->Stop();
}

}  // namespace Veltrane
