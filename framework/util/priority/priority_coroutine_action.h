#pragma once

#include "engine/object/event.h"
#include "framework/util/log/guarded.h"
#include "framework/util/priority/handled_priority_queue.h"
#include "framework/util/update/routines/coroutine_runner.h"

namespace Veltrane {

/// Runs routines by priority, highest first; entries are functions that return a routine. Routines of one priority run
/// concurrently, and the next priority waits for all of them.
///
/// Each routine is stepped once a frame, whatever it yields, so it must wait by polling.
template <class Priority = int>
class PriorityCoroutineAction : public HandledPriorityQueue<Priority, Engine::Callback<Engine::Routine()>>,
                                public Engine::Object {
  using Entry = Engine::Callback<Engine::Routine()>;
  using Queue = HandledPriorityQueue<Priority, Entry>;

 public:
  using DefaultAction = Engine::Callback<Engine::Routine(Priority)>;

  explicit PriorityCoroutineAction(ICoroutineRunner* runner) : _runner(runner) {}
  /// The copy has neither default actions nor listeners.
  PriorityCoroutineAction(const PriorityCoroutineAction& other)
      : Queue(other), Engine::Object(), _runner(other._runner) {}
  std::unique_ptr<PriorityQueue<Priority, Entry>> Clone() const override {
    return std::make_unique<PriorityCoroutineAction>(*this);
  }

  using Queue::Add;
  using Queue::Remove;
  /// Default actions are called at every priority, after its entries. Duplicates are ignored.
  void Add(DefaultAction action) {
    if (std::find(_defaultActions.begin(), _defaultActions.end(), action) == _defaultActions.end()) {
      _defaultActions.push_back(std::move(action));
    }
  }
  void Remove(const DefaultAction& action) {
    const auto found = std::find(_defaultActions.begin(), _defaultActions.end(), action);
    if (found != _defaultActions.end()) _defaultActions.erase(found);
  }

  /// Starts the work and returns at once.
  void Run() {
    if (!_runner) throw std::logic_error("Please specify a coroutine runner in the constructor");
    _runner->StartCoroutine(RunCoroutine());
  }

  /// All the work as one routine, for use with another runner.
  Engine::Routine RunCoroutine() {
    for (const auto& level : this->GetPriorityEnumerator()) {
      std::vector<Engine::Routine> routines;
      for (const auto& entry : level.Values()) {
        if (entry) Guard([&] { routines.push_back(entry()); });
      }
      for (const auto& action : std::vector(_defaultActions)) {
        if (action) Guard([&] { routines.push_back(action(level.Priority)); });
      }
      while (!routines.empty()) {
        for (std::size_t at = routines.size(); at-- > 0;) {
          bool goesOn = false;
          Guard([&] { goesOn = routines[at].MoveNext(); });
          if (!goesOn) routines.erase(routines.begin() + static_cast<std::ptrdiff_t>(at));
        }
        co_yield Engine::Routine::NextFrame{};
      }
    }
  }

  /// Raised for every entry or routine that throws; the rest still run.
  Engine::Event<std::exception_ptr> ExceptionThrown;

 private:
  template <class Work>
  void Guard(const Work& work) {
    try {
      work();
    } catch (...) {
      LogX(std::current_exception());
      RunGuarded([&] { ExceptionThrown.Raise(std::current_exception()); });
    }
  }

  ICoroutineRunner* _runner;
  std::vector<DefaultAction> _defaultActions;
};

}  // namespace Veltrane
