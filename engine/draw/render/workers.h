#pragma once

#include <atomic>
#include <cstdint>
#include <thread>
#include <vector>

namespace Engine {

/// Threads that share out one piece of work after the other with whoever asks for it.
class Workers {
 public:
  Workers();
  ~Workers();

  /// How many take part, the caller included.
  int Count() const { return static_cast<int>(_threads.size()) + 1; }
  /// Calls `work(step, worker)` for every step from 0 up to `steps`, several at a time; returns when all are done.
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
  std::atomic<int> _round = 0;              // grows when there is work
  std::atomic<std::uint64_t> _tickets = 0;  // the number of steps above, the next one to take below: always read as one
  std::atomic<int> _left = 0;
  std::atomic<bool> _isEnding = false;
  void* _work = nullptr;
  Call _call = nullptr;
};

}  // namespace Engine
