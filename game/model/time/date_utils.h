#pragma once

#include <cstdint>
#include <string>

#include "framework/util/time/date_time.h"

namespace Veltrane {
class IDebugPreferences;
}

namespace Zelkin {

/// The two clocks of the daily features, which a developer can shift, and their day arithmetic.
/// Days of the week count from Sunday, 0.
class DateUtils {
 public:
  /// The device's wall clock, counted as if it were UTC: its day changes at the player's midnight.
  static std::int64_t NowLocalTimestamp();
  static Veltrane::DateTime NowLocal();
  /// The game clock, for cooldowns and events.
  static std::int64_t NowServerTimestamp();
  static Veltrane::DateTime NowServer();

  /// "20240305"
  static std::string DateId(const Veltrane::DateTime& date);
  /// Weeks begin on Monday; the first has at least four days of the year. The end of December stays in its own year.
  static int GetWeekOfYear(const Veltrane::DateTime& date);
  // Midnights; the date's own when it falls on that day.
  static Veltrane::DateTime GetPreviousDayOfWeekForDate(int previousDayOfWeek, const Veltrane::DateTime& date);
  static Veltrane::DateTime GetNextDayOfWeekForDate(int nextDayOfWeek, const Veltrane::DateTime& date);
  /// A remainder that is never negative.
  static int MathMod(int a, int b) { return (a % b + b) % b; }

  /// What shifts the clocks. Null while there are no services.
  static Veltrane::IDebugPreferences* DebugSettings();
};

}  // namespace Zelkin
