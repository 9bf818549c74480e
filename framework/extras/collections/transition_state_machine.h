#pragma once

#include <optional>
#include <unordered_map>

#include "framework/extras/collections/state_machine.h"

namespace Veltrane {

/// A StateMachine with named transitions. One defined for the current state overrides one defined for any state.
///
///   TransitionStateMachine<std::string> door;
///   door.DefineTransition<Open>("push");
///   door.DefineTransition<Locked, Locked>("push");
///   door.ChangeToStateWithTransition("push", 0);
template <class Transition, class... Kind>
class TransitionStateMachine;

template <class Transition, class StateType, class State>
class TransitionStateMachine<Transition, StateType, State> : public StateMachine<StateType, State> {
 public:
  void DefineTransition(const StateType& from, const Transition& trans, const StateType& to) {
    this->CheckKey(from);
    this->CheckKey(trans);
    _transitions[trans].From.insert_or_assign(from, to);
  }
  void DefineTransition(const Transition& trans, const StateType& to) {
    this->CheckKey(trans);
    _transitions[trans].FromAnywhere = to;
  }

  /// False if the transition has no target from the current state, or the target is undefined.
  bool ChangeToStateWithTransition(const Transition& trans, float deltaTime) {
    const auto found = _transitions.find(trans);
    if (found == _transitions.end()) return false;
    const Targets& targets = found->second;
    if (const auto own = targets.From.find(this->CurrentStateType()); own != targets.From.end()) {
      return this->ChangeToState(own->second, deltaTime);
    }
    return targets.FromAnywhere && this->ChangeToState(*targets.FromAnywhere, deltaTime);
  }

 private:
  struct Targets {
    std::optional<StateType> FromAnywhere;
    std::unordered_map<StateType, StateType> From;
  };
  std::unordered_map<Transition, Targets> _transitions;
};

template <class Transition, class State>
class TransitionStateMachine<Transition, State>
    : public ClassKeyedStates<TransitionStateMachine<Transition, StateClass, State>, State> {
 public:
  using TransitionStateMachine<Transition, StateClass, State>::DefineTransition;
  template <class To>
  void DefineTransition(const Transition& trans) {
    this->DefineTransition(trans, &typeid(To));
  }
  template <class From, class To>
  void DefineTransition(const Transition& trans) {
    this->DefineTransition(&typeid(From), trans, &typeid(To));
  }
};

template <class Transition>
class TransitionStateMachine<Transition> final : public TransitionStateMachine<Transition, IState> {};

}  // namespace Veltrane
