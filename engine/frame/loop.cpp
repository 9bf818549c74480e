/*
 * Runs one game at a time. Step moves the clocks, runs the actions handed over by other threads
 * and then raises the phases in the order of their enum. Game time sits in one struct that Step
 * changes and Time reads. What actions and handlers throw goes to the console, so the frame goes
 * on.
 */
#include "engine/frame/loop.h"

#include <stdexcept>

#include "engine/frame/action_queue.h"
#include "engine/frame/clock.h"
#include "engine/object/console.h"

namespace Engine {

std::atomic<Loop*> Loop::_current = nullptr;
std::size_t Loop::_partKinds = 0;

namespace {
struct GameTime {
  float Delta = 0, UnscaledDelta = 0, SmoothDelta = 0, Scale = 1;
  double Now = 0, UnscaledNow = 0;
  int FrameCount = 0, TargetFrameRate = 0;

  void Step(double seconds) {
    UnscaledDelta = static_cast<float>(seconds);
    Delta = UnscaledDelta * Scale;
    // The first frame takes Delta as it is; later ones move a fifth of the way, as from 0.02 to
    // 0.022 at a Delta of 0.03.
    SmoothDelta = FrameCount ? SmoothDelta + (Delta - SmoothDelta) * 0.2f : Delta;
    Now += seconds * static_cast<double>(Scale);
    UnscaledNow += seconds;
    ++FrameCount;
  }
};
GameTime time;

/// Of all games, one after the other, and never freed: other threads may hand something over while a game ends.
ActionQueue& Actions() {
  static auto& actions = *new ActionQueue;
  return actions;
}
}  // namespace

Loop::Loop() {
  if (_current) throw std::logic_error("The game runs already");
  Actions().Clear();
  _current = this;
  time = {};
  Console::MakeMainThread();
  Console::ResetErrorOnce();
}

Loop::~Loop() {
  Tell(Ending);
  Actions().Clear();
  while (!_order.empty()) {
    // The part dies at the end of this pass, when its index is already popped. If its destructor
    // asks for a new part, that one is added to _order and removed by a later pass.
    const std::shared_ptr<Object> part = std::move(_parts[_order.back()]);
    _order.pop_back();
  }
  _current = nullptr;
}

Loop& Loop::Current() {
  if (!_current) throw std::logic_error("The game does not run");
  return *_current;
}

void Loop::Step(double seconds) {
  Clock::Advance(seconds);
  time.Step(seconds);
  for (const std::exception_ptr& failure : Actions().Run()) Console::Exception(failure);
  for (const Event<>& phase : _phases) Tell(phase);
}

void Loop::RunOnMainThread(Action action) {
  if (_current) Actions().Add(std::move(action));
}

void Loop::Quit() {
  if (_quitting) return;
  // Set before the event, so a handler that calls Quit again does not raise it twice.
  _quitting = true;
  Tell(Quitting);
}

void Loop::Tell(const Event<>& event) {
  try {
    event.Raise();
  } catch (...) {
    Console::Exception(std::current_exception());
  }
}

float Time::Delta() {
  return time.Delta;
}
float Time::UnscaledDelta() {
  return time.UnscaledDelta;
}
float Time::SmoothDelta() {
  return time.SmoothDelta;
}
double Time::Now() {
  return time.Now;
}
double Time::UnscaledNow() {
  return time.UnscaledNow;
}
float Time::Scale() {
  return time.Scale;
}
void Time::SetScale(float scale) {
  time.Scale = scale < 0 ? 0 : scale;
}
int Time::FrameCount() {
  return time.FrameCount;
}
int Time::TargetFrameRate() {
  return time.TargetFrameRate;
}
void Time::SetTargetFrameRate(int rate) {
  time.TargetFrameRate = rate;
}

}  // namespace Engine
