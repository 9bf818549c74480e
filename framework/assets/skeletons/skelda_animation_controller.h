#pragma once

#include <optional>
#include <string>

#include "engine/motion/tween.h"
#include "engine/scene/component.h"

namespace Engine {
class SkeletonGraphic;
}

namespace Veltrane {

/// Plays animations of a skeleton, waits and callbacks one after another:
///
///   _lock->Play("Unlock").DoAnimation("openning", false, 0.2f).DoCallback(Method<&Door::OnOpen>(this));
///
/// Appending before the first Play, or after StopAnimation, does nothing.
class SkeldaAnimationController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SkeldaAnimationController>& type);

  Engine::SceneObject& SkeldaObject() const;
  bool IsSkeldaAnimationReady() const;
  /// From Play until StopAnimation, also when the sequence has ended.
  bool IsPlayingAnimation() const { return _animation.has_value(); }
  /// 0 when there is no such animation.
  float GetAnimationDuration(const std::string& clipName) const;

  const Engine::Action& OnSkeldaAnimationReady() const { return _onSkeldaAnimationReady; }
  /// Called at once when the skeleton is there, and whenever a SkeldaLoader on this object has loaded one.
  void SetOnSkeldaAnimationReady(Engine::Action callback);
  void AnimationReady() const;

  /// Stops the sequence before it and starts an empty one.
  SkeldaAnimationController& Play(std::string_view id);
  /// The remaining steps run at once.
  void StopAnimation();

  /// Lasts one pass, also when it loops. Nothing is appended for an unknown animation, or on an inactive object.
  SkeldaAnimationController& DoAnimation(const std::string& clipName, bool loop, float mixDuration);
  SkeldaAnimationController& DoWait(float seconds);
  SkeldaAnimationController& DoCallback(Engine::Action callback);
  SkeldaAnimationController& Append(const Engine::Tween& tween);
  Engine::Routine WaitForCompletion() const;

 private:
  std::optional<Engine::Sequence> _animation;
  Engine::Ref<Engine::SkeletonGraphic> _skeldaSkeleton;
  Engine::Action _onSkeldaAnimationReady;
};

}  // namespace Veltrane
