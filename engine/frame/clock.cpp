/*
 * Reads the system's clocks or, while held, two stored values that Advance and SetUtc move.
 */
#include "engine/frame/clock.h"

#include <time.h>

#include <atomic>

namespace Engine {

namespace {
using Moment = std::chrono::system_clock::time_point;
// A Friday noon, far from any change of day, month or year
constexpr Moment HeldSince = std::chrono::sys_days(std::chrono::January / 2 / 2026) + std::chrono::hours(12);
constexpr double HeldSeconds = 1000;

std::atomic<bool> held = false;
std::atomic<double> seconds = HeldSeconds;
std::atomic<Moment> utc = HeldSince;
}  // namespace

double Clock::Seconds() {
  if (held) return seconds;
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

std::chrono::system_clock::time_point Clock::Utc() {
  return held ? utc.load() : std::chrono::system_clock::now();
}

void Clock::Hold() {
  // Both values are reset before the flag goes up, so whoever sees the clock held finds the start
  // values.
  seconds = HeldSeconds;
  utc = HeldSince;
  held = true;
}

void Clock::Release() {
  held = false;
}

bool Clock::IsHeld() {
  return held;
}

// After Hold, Advance(0.5) gives 1000.5 seconds and 12:00:00.5. Moves made while the clock is not
// held do no harm, since Hold resets both values.
void Clock::Advance(double passed) {
  seconds = seconds + passed;
  utc = utc.load() + std::chrono::duration_cast<Moment::duration>(std::chrono::duration<double>(passed));
}

void Clock::SetUtc(std::chrono::system_clock::time_point time) {
  utc = time;
}

}  // namespace Engine
