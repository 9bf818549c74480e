/*
 * Spreads the steps of a job over sleeping threads and the calling one. Run publishes the job,
 * wakes the threads by changing the round, and takes steps itself until none are left.
 */
#include "engine/draw/render/workers.h"

#include <algorithm>

namespace Engine {

namespace {
constexpr unsigned kMostThreads = 8;
}

Workers::Workers() {
  const unsigned processors = std::clamp(std::thread::hardware_concurrency(), 1u, kMostThreads);
  for (unsigned worker = 1; worker < processors; ++worker)
    _threads.emplace_back([this, worker] { Serve(static_cast<int>(worker)); });
}

Workers::~Workers() {
  _isEnding = true;
  // The round must change, or the threads would sleep on and join would hang.
  ++_round;
  _round.notify_all();
  for (std::thread& thread : _threads) thread.join();
}

void Workers::Run(int steps, void* work, Call call) {
  if (steps <= 0) return;
  _work = work;
  _call = call;
  _left = steps;
  // For 3 steps, tickets with low halves 0, 1 and 2 are work; a low half of 3 ends Take.
  _tickets = static_cast<std::uint64_t>(steps) << 32;
  if (steps > 1 && !_threads.empty()) {
    ++_round;
    _round.notify_all();
  }
  Take(0);
  for (int left = _left; left > 0; left = _left) _left.wait(left);
}

void Workers::Serve(int worker) {
  for (int round = 0;;) {
    _round.wait(round);
    round = _round;
    if (_isEnding) return;
    Take(worker);
  }
}

void Workers::Take(int worker) {
  for (std::uint64_t ticket = _tickets++; (ticket & 0xFFFFFFFF) < ticket >> 32; ticket = _tickets++) {
    _call(_work, static_cast<int>(ticket & 0xFFFFFFFF), worker);
    if (--_left == 0) _left.notify_all();
  }
}

}  // namespace Engine
