#pragma once

#include <memory>
#include <string>
#include <typeinfo>
#include <unordered_map>
#include <utility>

#include "engine/object/event.h"
#include "framework/util/types/disposable.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

/// A state of a StateMachine. If it is an IDeltaUpdateable (preferred) or an IUpdateable, it is updated while current;
/// if it is an IDisposable, it is disposed after exit.
class IState {
 public:
  virtual ~IState() = default;
  virtual std::shared_ptr<IState> Clone() const = 0;
  virtual void OnStateLoad() = 0;    // a change to it was requested
  virtual void OnStateUnload() = 0;  // a change away from it was requested
  virtual void OnStateEnter() = 0;
  virtual void OnStateExit() = 0;
};

/// A state machine whose state changes take effect in Update.
///
///   StateMachine<> door;                             // a state's class is its key
///   door.DefineState(std::make_shared<Open>());
///   door.ChangeToState<Open>(0.5f);                  // a copy of it becomes current half a second later
///
/// For a custom key type: `StateMachine<Mood, IState>`. Register it with the IUpdateScheduler, or update it manually.
template <class... Kind>
class StateMachine;

template <class StateType, class State>
class StateMachine<StateType, State> : public Engine::Object, public IDeltaUpdateable<>, public IDisposable {
 public:
  Engine::Event<const StateType&> StateChanged;  // with the new state's key

  const std::shared_ptr<State>& CurrentState() const { return _currentState; }
  const StateType& CurrentStateType() const { return _currentStateType; }
  /// The key of the previous state.
  const StateType& LastStateType() const { return _lastStateType; }
  /// Whether a next state is pending.
  bool IsInTransition() const { return _nextState != nullptr; }

  void DefineState(StateType type, std::shared_ptr<State> state) {
    if (!state) throw std::invalid_argument("state");
    CheckKey(type);
    _states.insert_or_assign(std::move(type), std::move(state));
  }

  /// Requests a change to a copy of the state defined for a key; false when there is none.
  bool ChangeToState(const StateType& type, float deltaTime) {
    const auto defined = _states.find(type);
    if (defined == _states.end()) return false;
    const std::shared_ptr<IState> copy = defined->second->Clone();
    auto state = std::dynamic_pointer_cast<State>(copy);
    if (copy && !state) throw std::bad_cast();
    return ChangeToState(type, std::move(state), deltaTime);
  }
  /// Requests a change to this instance, which may be null. It replaces a pending request.
  bool ChangeToState(const StateType& type, std::shared_ptr<State> state, float deltaTime) {
    if (const auto current = _currentState) current->OnStateUnload();
    _nextStateType = type;
    _nextState = state;
    _nextStateDeltaTime = deltaTime;
    if (state) state->OnStateLoad();
    _changeStatePending = true;
    return true;
  }

  void Update(float dt) override {
    if (_changeStatePending && (_nextStateDeltaTime -= dt) <= 0) Change();
    const auto current = _currentState;  // kept alive: its update may end it
    if (_currentDeltaUpdateable) {
      _currentDeltaUpdateable->Update(dt);
    } else if (_currentUpdateable) {
      _currentUpdateable->Update();
    }
  }

  /// Exits the current state and drops any pending change.
  void Dispose() override {
    _nextState = nullptr;
    _changeStatePending = false;
    const auto current = _currentState;
    if (!current) return;
    current->OnStateUnload();
    current->OnStateExit();
    SetCurrent(nullptr);
  }

 protected:
  /// Throws for a null pointer and for an empty text.
  template <class Key>
  static void CheckKey(const Key& key) {
    if constexpr (std::is_pointer_v<Key> || std::is_same_v<Key, std::string>) {
      if (key == Key()) throw std::invalid_argument("key");
    }
  }

 private:
  void Change() {
    _changeStatePending = false;
    const auto previous = _currentState;
    const StateType previousType = std::exchange(_currentStateType, _nextStateType);
    SetCurrent(std::exchange(_nextState, nullptr));
    if (previous) {
      _lastStateType = previousType;
      previous->OnStateExit();
      if (auto* disposable = dynamic_cast<IDisposable*>(previous.get())) disposable->Dispose();
    }
    if (const auto current = _currentState) current->OnStateEnter();
    StateChanged.Raise(_currentStateType);
  }
  void SetCurrent(std::shared_ptr<State> state) {
    _currentState = std::move(state);
    _currentDeltaUpdateable = dynamic_cast<IDeltaUpdateable<>*>(_currentState.get());
    _currentUpdateable = dynamic_cast<IUpdateable*>(_currentState.get());
  }

  bool _changeStatePending = false;
  float _nextStateDeltaTime = 0;
  StateType _nextStateType{}, _currentStateType{}, _lastStateType{};
  std::shared_ptr<State> _nextState, _currentState;
  IDeltaUpdateable<>* _currentDeltaUpdateable = nullptr;
  IUpdateable* _currentUpdateable = nullptr;
  std::unordered_map<StateType, std::shared_ptr<State>> _states;
};

/// A state's class as its key; null before the first state.
using StateClass = const std::type_info*;

/// Adds overloads for machines whose states are keyed by class.
template <class Machine, class State>
class ClassKeyedStates : public Machine {
 public:
  using Machine::DefineState, Machine::ChangeToState;

  /// Keyed by its dynamic type.
  void DefineState(std::shared_ptr<State> state) {
    if (!state) throw std::invalid_argument("state");
    const State& given = *state;
    Machine::DefineState(&typeid(given), std::move(state));
  }
  /// Keyed by S.
  template <class S>
  void DefineState(std::shared_ptr<S> state) {
    Machine::DefineState(&typeid(S), std::move(state));
  }
  template <class S>
  bool ChangeToState(float deltaTime) {
    return Machine::ChangeToState(&typeid(S), deltaTime);
  }
  template <class S>
  bool ChangeToState(std::shared_ptr<S> state, float deltaTime) {
    return Machine::ChangeToState(&typeid(S), std::move(state), deltaTime);
  }
};

template <class State>
class StateMachine<State> : public ClassKeyedStates<StateMachine<StateClass, State>, State> {};
template <>
class StateMachine<> final : public StateMachine<IState> {};

}  // namespace Veltrane
