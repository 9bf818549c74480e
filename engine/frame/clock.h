#pragma once

#include <chrono>

namespace Engine {

/// The device's clocks. Held, they stand still and follow the frames instead, so that a run can be repeated.
class Clock {
 public:
  /// Monotonic seconds, including time that the device slept.
  static double Seconds();
  /// The time of day. Someone may set it at any moment: never measure with it.
  static std::chrono::system_clock::time_point Utc();

  /// From now on time passes only by Advance. Held clocks begin at the same moment in every run.
  static void Hold();
  static void Release();
  static bool IsHeld();
  static void Advance(double seconds);
  /// Sets the held time of day, for tests.
  static void SetUtc(std::chrono::system_clock::time_point utc);
};

}  // namespace Engine
