#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/animation/animation_clip.h"
#include "engine/motion/motion_clock.h"

namespace Engine {

/// The states an object can be in, each with its clip, and what leads from one to another. The first one is the start.
///
///   { "states": { "Idle": {},
///                 "Bounce": { "clip": "motion/bounce", "next": "Idle" },           // at its end
///                 "Locked": { "clip": "motion/locked", "on": { "!HasKey": "Idle" } } },
///     "on": { "Correct": "Bounce" } }                                              // from any state
///
/// A condition is a trigger or a parameter that is not 0 ("HasKey"), one that is ("!HasKey"), or a comparison
/// ("Lives < 2", "Lives > 0").
class AnimatorController : public Asset {
 public:
  static void Describe(TypeBuilder<AnimatorController>& type);

  using Ways = OrderedMap<std::string, std::string>;  // from a condition to a state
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

/// Brings its object from state to state:  "Animator": { "controller": "animators/tile" }
class Animator : public Component {
 public:
  static void Describe(TypeBuilder<Animator>& type);

  /// Holds until a way that waits for it is taken.
  void SetTrigger(const std::string& name);
  void ResetTrigger(std::string_view name);
  void SetParameter(const std::string& name, float value);  // true is 1
  float Parameter(std::string_view name) const;

  /// Goes there at once and begins its clip anew.
  void Play(const std::string& state);
  /// Empty until it was first switched on.
  const std::string& State() const { return _state; }

  /// Else it begins anew each time it is switched on.
  bool KeepsState = false;
  /// A state's clip has ended; raised with its name before the next state begins.
  DesignerEvent<const std::string&> ClipEnded;

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnMotion();
  bool Holds(std::string_view condition) const;
  /// Takes the first way whose condition holds.
  bool Follow(const AnimatorController::Ways& ways);

  std::shared_ptr<AnimatorController> _controller;
  std::string _state;
  OrderedMap<std::string, std::shared_ptr<PlayingClip>> _clips;  // of the states it was in
  std::shared_ptr<PlayingClip> _playing;                         // none once it has ended
  std::vector<std::string> _triggers;
  OrderedMap<std::string, float> _parameters;
  MotionClock _clock;
  bool _isAsked = false;  // something changed that a way may wait for
  int _entered = 0;
};

}  // namespace Engine
