#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/motion/animation/animation_clip.h"
#include "engine/motion/motion_clock.h"

namespace Engine {

/// A state machine: states, each with its clip, and transitions. The first state is the initial one.
///
///   { "states": { "Idle": {},
///                 "Bounce": { "clip": "motion/bounce", "next": "Idle" },           // at its end
///                 "Locked": { "clip": "motion/locked", "on": { "Open": "Idle" } } },
///     "on": { "Correct": "Bounce" } }                                              // from any state
///
/// "on" maps triggers to the states they lead to.
class AnimatorController : public Asset {
 public:
  static void Describe(TypeBuilder<AnimatorController>& type);

  using Ways = OrderedMap<std::string, std::string>;  // transitions: trigger to target state
  struct State {
    std::shared_ptr<AnimationClip> Clip;
    float Speed = 1;
    std::string Next;
    Ways On;
  };

  OrderedMap<std::string, State> States;
  Ways On;

 private:
  void Check();
};

void Describe(TypeBuilder<AnimatorController::State>& type);

/// Runs a state machine on its object:  "Animator": { "controller": "animators/tile" }
class Animator : public Component {
 public:
  static void Describe(TypeBuilder<Animator>& type);

  /// Stays set until a transition consumes it.
  void SetTrigger(const std::string& name);

  /// Enters the state and restarts its clip, whose start shows at once. Its first events fire in the next step.
  void Play(const std::string& state);
  /// Empty until first enabled.
  const std::string& State() const { return _state; }

  /// If false, it restarts each time it is enabled.
  bool KeepsState = false;
  /// A state's clip has ended; raised with its name before the next state begins.
  DesignerEvent<const std::string&> ClipEnded;

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnMotion();
  /// Takes the first transition whose trigger is set.
  bool Follow(const AnimatorController::Ways& ways);

  std::shared_ptr<AnimatorController> _controller;
  std::string _state;
  OrderedMap<std::string, std::shared_ptr<PlayingClip>> _clips;  // cached by state
  std::shared_ptr<PlayingClip> _playing;                         // null once it has ended
  std::vector<std::string> _triggers;
  MotionClock _clock;
  int _entered = 0;
};

}  // namespace Engine
