#pragma once

#include <chrono>
#include <compare>
#include <concepts>
#include <cstdint>

namespace Veltrane {

/// A duration in ticks of 100 ns. Integer std::chrono durations convert implicitly: `SetOffset(30s)`.
class TimeSpan {
 public:
  using Duration = std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>;
  static constexpr std::int64_t TicksPerMillisecond = 10'000;
  static constexpr std::int64_t TicksPerSecond = 1000 * TicksPerMillisecond;
  static constexpr std::int64_t TicksPerMinute = 60 * TicksPerSecond;
  static constexpr std::int64_t TicksPerHour = 60 * TicksPerMinute;
  static constexpr std::int64_t TicksPerDay = 24 * TicksPerHour;

  constexpr TimeSpan() = default;
  constexpr explicit TimeSpan(std::int64_t ticks) : _ticks(ticks) {}
  template <std::integral Count, class Unit>
  constexpr TimeSpan(std::chrono::duration<Count, Unit> length)
      : _ticks(std::chrono::duration_cast<Duration>(length).count()) {}

  /// These round to the nearest millisecond, and throw for NaN or out-of-range values.
  static TimeSpan FromDays(double days);
  static TimeSpan FromHours(double hours);
  static TimeSpan FromMinutes(double minutes);
  static TimeSpan FromSeconds(double seconds);

  constexpr std::int64_t Ticks() const { return _ticks; }

  // Components: 90 minutes are 1 hour and 30 minutes. Each has the sign of the span.
  constexpr int Days() const { return static_cast<int>(_ticks / TicksPerDay); }
  constexpr int Hours() const { return static_cast<int>(_ticks / TicksPerHour % 24); }
  constexpr int Minutes() const { return static_cast<int>(_ticks / TicksPerMinute % 60); }
  constexpr int Seconds() const { return static_cast<int>(_ticks / TicksPerSecond % 60); }

  // Totals: 90 minutes are 1.5 hours.
  constexpr double TotalDays() const { return In(TicksPerDay); }
  constexpr double TotalHours() const { return In(TicksPerHour); }
  constexpr double TotalMinutes() const { return In(TicksPerMinute); }
  constexpr double TotalSeconds() const { return In(TicksPerSecond); }
  constexpr double TotalMilliseconds() const { return In(TicksPerMillisecond); }

  constexpr TimeSpan operator+(TimeSpan other) const { return TimeSpan(_ticks + other._ticks); }
  constexpr TimeSpan operator-(TimeSpan other) const { return TimeSpan(_ticks - other._ticks); }
  constexpr TimeSpan operator-() const { return TimeSpan(-_ticks); }
  constexpr auto operator<=>(const TimeSpan&) const = default;

 private:
  constexpr double In(std::int64_t unit) const { return static_cast<double>(_ticks) / static_cast<double>(unit); }

  std::int64_t _ticks = 0;
};

enum class DateTimeKind { Unspecified = 0, Utc = 1, Local = 2 };

/// A point in time, in ticks of 100 ns since the start of year 1. Values outside the years 1 to 9999 throw.
///
/// The kind (UTC, local or unspecified) affects only ToLocalTime; comparison and subtraction ignore it.
class DateTime {
 public:
  DateTime() = default;
  constexpr explicit DateTime(std::int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified)
      : _ticks(Checked(ticks)), _kind(kind) {}
  DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
           DateTimeKind kind = DateTimeKind::Unspecified);

  /// The device's clock.
  static DateTime UtcNow();

  constexpr std::int64_t Ticks() const { return _ticks; }
  constexpr DateTimeKind Kind() const { return _kind; }

  int Year() const { return static_cast<int>(Calendar().year()); }
  int Month() const { return static_cast<int>(static_cast<unsigned>(Calendar().month())); }
  int Day() const { return static_cast<int>(static_cast<unsigned>(Calendar().day())); }
  int Hour() const { return TimeOfDay().Hours(); }
  int Minute() const { return TimeOfDay().Minutes(); }
  int Second() const { return TimeOfDay().Seconds(); }
  /// From Sunday, 0, to Saturday, 6.
  int DayOfWeek() const { return static_cast<int>((_ticks / TimeSpan::TicksPerDay + 1) % 7); }
  /// Midnight at the start of this day.
  DateTime Date() const { return *this - TimeOfDay(); }
  TimeSpan TimeOfDay() const { return TimeSpan(_ticks % TimeSpan::TicksPerDay); }

  /// The same moment on the device's wall clock.
  DateTime ToLocalTime() const;

  DateTime operator+(TimeSpan span) const;
  DateTime operator-(TimeSpan span) const { return *this + -span; }
  constexpr TimeSpan operator-(const DateTime& other) const { return TimeSpan(_ticks - other._ticks); }
  constexpr auto operator<=>(const DateTime& other) const { return _ticks <=> other._ticks; }
  constexpr bool operator==(const DateTime& other) const { return _ticks == other._ticks; }

 private:
  static constexpr std::int64_t MaxTicks = 3'652'059 * TimeSpan::TicksPerDay - 1;
  static constexpr std::int64_t Checked(std::int64_t ticks) {
    if (ticks < 0 || ticks > MaxTicks) OutOfRange();
    return ticks;
  }
  [[noreturn]] static void OutOfRange();
  std::chrono::year_month_day Calendar() const;

  std::int64_t _ticks = 0;
  DateTimeKind _kind = DateTimeKind::Unspecified;
};

}  // namespace Veltrane
