#pragma once

#include <optional>
#include <string>

#include "engine/scene/designer_event.h"
#include "engine/scene/scene_object.h"

namespace Engine {
class AnimationPlayer;
class TimelineDirector;
class TweenAnimation;
}  // namespace Engine

namespace Veltrane {

/// Plays and stops an animation of any kind.
class IAnimationHandle {
 public:
  using Parameter = std::optional<std::string>;
  virtual ~IAnimationHandle() = default;
  virtual void PlayAnimation(const Parameter& parameter = {}) = 0;
  virtual void StopAnimation(const Parameter& parameter = {}) = 0;
};

/// The player is the "animation" of the template, or else the one on the same object.
class AnimationHandleBase : public Engine::Component, public IAnimationHandle {
 public:
  static void Describe(Engine::TypeBuilder<AnimationHandleBase>& type);
  Engine::DesignerEvent<> AnimationEnded;

 protected:
  template <class Player>
  Player& Find(Engine::Ref<Player>& player) const {
    if (!player) player = Host().GetComponent<Player>();
    return *player;
  }

 private:
  void Play() { PlayAnimation(); }
  void Stop() { StopAnimation(); }
  void PlayId(std::string id) { PlayAnimation(std::move(id)); }
  void StopId(std::string id) { StopAnimation(std::move(id)); }
};

/// The parameter is the id of the tweens: without one its own id counts, and an empty one means all. Stopping pauses.
class GlidewerkAnimationHandle final : public AnimationHandleBase {
 public:
  static void Describe(Engine::TypeBuilder<GlidewerkAnimationHandle>& type);
  void PlayAnimation(const Parameter& parameter = {}) override;
  void StopAnimation(const Parameter& parameter = {}) override;

 protected:
  void OnStart() override;

 private:
  Engine::Ref<Engine::TweenAnimation> _animation;
  std::string _animationId;
};

/// Never reports an end.
class TimelineAnimationHandle final : public AnimationHandleBase {
 public:
  static void Describe(Engine::TypeBuilder<TimelineAnimationHandle>& type);
  void PlayAnimation(const Parameter& parameter = {}) override;
  void StopAnimation(const Parameter& parameter = {}) override;

 private:
  Engine::Ref<Engine::TimelineDirector> _animation;
};

/// Plays the default clip. The template binds the clip's end to OnAnimationEndEvent.
class EnjinAnimationHandle final : public AnimationHandleBase {
 public:
  static void Describe(Engine::TypeBuilder<EnjinAnimationHandle>& type);
  void PlayAnimation(const Parameter& parameter = {}) override;
  void StopAnimation(const Parameter& parameter = {}) override;
  void OnAnimationEndEvent() { AnimationEnded.Raise(); }

 private:
  Engine::Ref<Engine::AnimationPlayer> _animation;
};

}  // namespace Veltrane
