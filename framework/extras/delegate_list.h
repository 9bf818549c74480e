#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/object/object.h"

namespace Veltrane {

/// Weakly held delegates, each at most once, in order of registration. Unlike an Engine::Event it lets an exception
/// stop the remaining calls.
template <class Delegate>
class DelegateList {
 public:
  DelegateList() = default;
  DelegateList(const DelegateList&) = delete;
  ~DelegateList() { Clear(); }

  /// False for null and for one that is there already. Throws for a delegate that is not an Engine::Object.
  bool Add(Delegate* delegate) {
    if (!delegate || std::ranges::count(_state->Delegates, Engine::Ref(delegate)) > 0) return false;
    std::erase(_state->Delegates, nullptr);
    _state->Delegates.emplace_back(delegate);
    return true;
  }
  bool Remove(Delegate* delegate) { return delegate && std::erase(_state->Delegates, delegate) > 0; }
  void Clear() {
    _state->Delegates.clear();
    ++_state->ClearCount;
  }

  /// Calls a method of each. Additions and removals meanwhile count from the next call on, but clearing or destroying
  /// the list ends this one.
  template <class Method, class... Args>
  void Notify(Method method, Args&&... args) const {
    if (_state->Delegates.empty()) return;
    const std::shared_ptr<State> state = _state;
    const State snapshot = *state;
    for (const Engine::Ref<Delegate>& delegate : snapshot.Delegates) {
      if (state->ClearCount != snapshot.ClearCount) return;
      if (delegate) ((*delegate).*method)(args...);
    }
  }

 private:
  struct State {
    std::vector<Engine::Ref<Delegate>> Delegates;
    unsigned ClearCount = 0;
  };
  std::shared_ptr<State> _state = std::make_shared<State>();
};

}  // namespace Veltrane
