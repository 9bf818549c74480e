#include "game/program/frame_pacer.h"

#include <thread>

#include "engine/frame/loop.h"

namespace Zelkin {

namespace {
// Each step of loading and of opening home takes a frame, however little it does. These frames run back to back.
constexpr int kLaunchFrames = 30;
// After a sleep of the whole machine the game goes on where it was.
constexpr double kLongestFrame = 0.5;
}  // namespace

void FramePacer::Step(Engine::Loop& loop) {
  const double start = Engine::Clock::Seconds();
  loop.Step(std::min(start - std::exchange(_lastStart, start), kLongestFrame));
  if (Engine::Time::FrameCount() < kLaunchFrames) return;

  const int rate = Engine::Time::TargetFrameRate() > 0 ? Engine::Time::TargetFrameRate() : 60;
  std::this_thread::sleep_for(std::chrono::duration<double>(start + 1.0 / rate - Engine::Clock::Seconds()));
}

}  // namespace Zelkin
