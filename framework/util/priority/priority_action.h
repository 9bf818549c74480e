#pragma once

#include "engine/object/callback.h"
#include "framework/util/priority/handled_priority_queue.h"
#include "framework/util/update/compound_exception.h"

namespace Veltrane {

/// Callbacks that are run together, higher priorities first:
///
///   PriorityAction<> gameWasLoaded;
///   gameWasLoaded.QueueHandler().Add(100, Method<&Hud::OnLoaded>(this));
///   gameWasLoaded.Run();
///
/// Callbacks may be added and removed during a run: changes to priorities not yet reached apply to that run, others to
/// the next.
template <class Priority = int, class... Arguments>
class PriorityAction : public HandledPriorityQueue<Priority, Engine::Callback<void(Arguments...)>> {
 public:
  std::unique_ptr<PriorityQueue<Priority, Engine::Callback<void(Arguments...)>>> Clone() const override {
    return std::make_unique<PriorityAction>(*this);
  }

  /// Calls all callbacks. Exceptions do not stop the run or reach the caller; they are reported at the end.
  void Run(Arguments... arguments) const {
    std::vector<std::exception_ptr> exceptions;
    for (const auto& level : this->GetPriorityEnumerator()) {
      for (const auto& action : level.Values()) {
        try {
          action(arguments...);
        } catch (...) {
          exceptions.push_back(std::current_exception());
        }
      }
    }
    CompoundException::Trigger(exceptions);
  }
};

}  // namespace Veltrane
