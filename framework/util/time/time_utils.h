#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/frame/routine.h"
#include "engine/object/event.h"
#include "framework/util/time/date_time.h"

namespace Veltrane {

/// The units of a duration text.
enum class TimeType { DAY = 0, HOUR = 1, MIN = 2, SEC = 3 };
/// How the last unit of a duration text is rounded.
enum class RoundingMode { CEIL = 0, ROUND = 1, FLOOR = 2 };

/// The game clock, synchronized with the backend. Use it for every time that is stamped, scheduled or compared with the
/// backend. A timestamp is seconds since 1970, truncated toward zero.
class TimeUtils {
 public:
  static constexpr int SecondsInADay = 86400;
  static constexpr DateTime Epoch{621'355'968'000'000'000, DateTimeKind::Utc};

  /// How far the backend's clock is ahead of the device's. Each login sets it.
  static TimeSpan Offset();
  static void SetOffset(TimeSpan offset);
  /// Raised with the new offset minus the old one.
  static Engine::Event<TimeSpan>& OffsetChanged();
  static std::int64_t SecondsOffset() { return Offset().Ticks() / TimeSpan::TicksPerSecond; }

  static DateTime Now() { return DateTime::UtcNow() + Offset(); }
  static std::int64_t Timestamp() { return GetTimestamp(Now()); }
  static double TimestampDouble() { return GetTimestampDouble(Now()); }
  static std::int64_t TimestampMilliseconds() { return GetTimestampMilliseconds(Now()); }

  // These ignore the date's kind: a local time is treated as if it were UTC.
  static std::int64_t GetTimestamp(const DateTime& date) { return (date - Epoch).Ticks() / TimeSpan::TicksPerSecond; }
  static double GetTimestampDouble(const DateTime& date) { return (date - Epoch).TotalSeconds(); }
  static std::int64_t GetTimestampMilliseconds(const DateTime& date) {
    return (date - Epoch).Ticks() / TimeSpan::TicksPerMillisecond;
  }

  static DateTime GetDateTime(std::int64_t timestamp);
  static DateTime ToUtcDateTime(std::int64_t timestamp) { return GetDateTime(timestamp); }
  /// In local time.
  static DateTime ToDateTime(std::int64_t timestamp) { return GetDateTime(timestamp).ToLocalTime(); }
  /// In local time, to the nearest millisecond.
  static DateTime GetTime(double timestamp);

  /// Seconds until the midnight `amountOfDays` after the start of this day: 21600 at 18:00 for one day.
  static int GetSecondsUntilDay(const DateTime& currentDay, int amountOfDays);

  /// Waits on the game clock, so an offset change shortens or lengthens the wait.
  static Engine::Routine WaitForRealSeconds(float time);

  /// A duration in its two largest units: "1 hour 2 minutes", "1h 2m".
  static std::string FormatTime(float seconds, bool separateNumberAndUnit, bool useShortUnits);
  static std::string FormatTime(std::int64_t seconds, bool separateNumberAndUnit);
  /// {0} are the days, {1} the hours, {2} the minutes and {3} the seconds.
  static std::string FormatTime(TimeSpan time, std::string_view format);

  /// All units from DAY to SEC.
  static const std::vector<TimeType>& StandardTimeType();
  /// Formats a duration in the listed units, skipping leading zero units and showing at most `maxTypesToShow` (0: all).
  /// Each unit shows only its own component, so a list without DAY drops whole days. Only the last listed unit is
  /// rounded.
  static std::string GetLocalizedTimeWithTypes(TimeSpan time, const std::vector<TimeType>& units, int maxTypesToShow,
                                               RoundingMode roundingMode, bool separateNumberAndUnit,
                                               bool useShortUnits);
  /// The whole span rounded to one unit.
  static TimeSpan GetRoundingCorrection(TimeSpan time, TimeType unit, RoundingMode roundingMode);
  /// ROUND rounds half to even.
  static double Round(double value, RoundingMode mode);

  /// Looks up a localization key such as "timeUtils.Days", falling back to the default text. If unset, units are in
  /// English.
  using UnitTexts = Engine::Callback<std::string(const std::string& key, const std::string& defaultText)>;
  static void SetUnitTexts(UnitTexts texts);
};

}  // namespace Veltrane
