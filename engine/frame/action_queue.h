#pragma once

#include <atomic>
#include <exception>
#include <mutex>
#include <vector>

#include "engine/object/callback.h"

namespace Engine {

/// Work handed from any thread to the one that runs it.
class ActionQueue {
 public:
  /// From any thread. An empty action is ignored.
  void Add(Action action);

  /// Runs what is queued now, in order; actions added meanwhile wait for the next call. A failing action does not stop
  /// the others: all failures are returned together.
  std::vector<std::exception_ptr> Run();

  bool IsEmpty() const { return _count == 0; }
  void Clear();

 private:
  std::mutex _lock;  // held only to append or to take all, never while an action runs
  std::vector<Action> _actions;
  std::atomic<std::size_t> _count = 0;  // lets a frame without work pass without locking
};

}  // namespace Engine
