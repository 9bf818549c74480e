/*
 * Steps a state machine in the motion phase: OnMotion takes at most one triggered transition,
 * advances the state's clip and, at its end, enters the next state. Every entry goes through Play,
 * which counts _entered so that OnMotion can tell when an event changed the state during Advance.
 * Triggers outlive states and wait until a transition uses them.
 */
#include "engine/motion/animation/animator.h"

#include <algorithm>

#include "engine/object/console.h"
#include "engine/object/record.h"
#include "engine/object/text.h"

namespace Engine {

void AnimatorController::Describe(TypeBuilder<AnimatorController>& type) {
  type.Base<Asset>()
      .Field("states", &AnimatorController::States)
      .Field("on", &AnimatorController::On)
      .AfterRead(&AnimatorController::Check);
}

void Describe(TypeBuilder<AnimatorController::State>& type) {
  using State = AnimatorController::State;
  type.Field("clip", &State::Clip).Field("speed", &State::Speed).Field("next", &State::Next).Field("on", &State::On);
}

// Loading fails if a transition leads to an unknown state, so the targets that Follow and OnMotion
// pass to Play exist.
void AnimatorController::Check() {
  const auto check = [&](const std::string& state) {
    if (!States.contains(state)) throw RecordError(Format("there is no state \"{0}\"", state), 0);
  };
  for (const auto& [trigger, to] : On) check(to);
  for (const auto& [name, state] : States) {
    if (!state.Next.empty()) check(state.Next);
    for (const auto& [trigger, to] : state.On) check(to);
  }
}

void Animator::Describe(TypeBuilder<Animator>& type) {
  type.Base<Component>()
      .Field("controller", &Animator::_controller)
      .Field("keepsState", &Animator::KeepsState)
      .Field("clipEnded", &Animator::ClipEnded)
      .Operation("SetTrigger", &Animator::SetTrigger)
      .Operation("Play", &Animator::Play);
}

void Animator::OnEnable() {
  Loop::Current().During(Phase::Motion) += Method<&Animator::OnMotion>(this);
  if (_state.empty() && _controller && !_controller->States.empty()) Play(_controller->States.begin()->first);
}

void Animator::OnDisable() {
  Loop::Current().During(Phase::Motion) -= Method<&Animator::OnMotion>(this);
  if (KeepsState) return;
  // The empty name makes the next OnEnable enter the first state again, and the count stops an
  // OnMotion under way from going on with the old one.
  _state.clear();
  ++_entered;
}

void Animator::SetTrigger(const std::string& name) {
  if (std::find(_triggers.begin(), _triggers.end(), name) == _triggers.end()) _triggers.push_back(name);
}

void Animator::Play(const std::string& name) {
  const AnimatorController::State* state = _controller ? _controller->States.Find(name) : nullptr;
  if (!state) return Console::ErrorOnce(Format("{0} has no animation state \"{1}\"", Host().Name, name));
  _state = name;
  ++_entered;
  _playing = nullptr;
  if (!state->Clip) return;
  // Bindings are cached by state name, so states that share a clip keep separate ones. A cached
  // one may stand at its end, hence the SetTime(0).
  std::shared_ptr<PlayingClip>& clip = _clips[name];
  if (!clip) clip = std::make_shared<PlayingClip>(state->Clip, Host());
  clip->SetTime(0);
  clip->Show();
  _playing = clip;
  _clock.Start();
}

bool Animator::Follow(const AnimatorController::Ways& ways) {
  for (const auto& [trigger, to] : ways) {
    // The order of the ways decides, not the order in which triggers were set, and only the
    // trigger used is removed.
    if (std::erase(_triggers, trigger) == 0) continue;
    Play(to);
    return true;
  }
  return false;
}

void Animator::OnMotion() {
  const AnimatorController::State* state = _controller ? _controller->States.Find(_state) : nullptr;
  if (!state) return;
  // The state's own ways come before the controller's. Following one changes _state, so it is
  // looked up again for its speed and next state.
  if (!_triggers.empty() && (Follow(state->On) || Follow(_controller->On))) state = _controller->States.Find(_state);
  if (!_playing) return;
  const std::shared_ptr<PlayingClip> playing = _playing;
  const int entered = _entered;
  if (playing->Advance(_clock.Passed() * state->Speed) || entered != _entered) return;
  _playing = nullptr;
  // Play overwrites _state, so the name is copied for ClipEnded.
  const std::string ended = _state;
  if (!state->Next.empty()) Play(state->Next);  // before a handler can change the state or disable this
  ClipEnded.Raise(ended);
}

}  // namespace Engine
