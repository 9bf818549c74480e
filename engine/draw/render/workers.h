#pragma once

#include <atomic>
#include <cstdint>
#include <thread>
#include <vector>

namespace Engine {

/// A thread pool that runs one parallel job at a time; the caller takes part.
class Workers {
 public:
  Workers();
  ~Workers();

  /// The number of threads, the caller included.
  int Count() const { return static_cast<int>(_threads.size()) + 1; }
  /// Calls `work(step, worker)` in parallel for each step in [0, steps); returns when all are done.
  template <class Work>
  void Run(int steps, Work& work) {
    Run(steps, &work, [](void* self, int step, int worker) { (*static_cast<Work*>(self))(step, worker); });
  }

 private:
  using Call = void (*)(void* work, int step, int worker);
  void Run(int steps, void* work, Call call);
  void Serve(int worker);
  void Take(int worker);

  std::vector<std::thread> _threads;
  std::atomic<int> _round = 0;              // incremented for each job
  std::atomic<std::uint64_t> _tickets = 0;  // step count (high half) and next step (low half), read as one
  std::atomic<int> _left = 0;
  std::atomic<bool> _isEnding = false;
  void* _work = nullptr;
  Call _call = nullptr;
};

}  // namespace Engine
