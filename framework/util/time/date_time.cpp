/*
 * Implements dates as a count of ticks since the start of year 1, with a kind that tells UTC from
 * local time. Calendar fields are checked and turned into ticks on construction, and Calendar
 * derives the date from them again. Unix times, from the engine's clock or for the system's time
 * zone rules, are shifted by UnixEpoch on the way in or out.
 */
#include "framework/util/time/date_time.h"

#include <time.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/frame/clock.h"

namespace Veltrane {

namespace {

constexpr std::chrono::sys_days FirstDay = std::chrono::year(1) / 1 / 1;
// FirstDay lies before 1970, so its time since the Unix epoch is negative; negated, it is the
// distance from year 1 to 1970.
constexpr std::int64_t UnixEpoch = TimeSpan(-FirstDay.time_since_epoch()).Ticks();

TimeSpan FromMilliseconds(double milliseconds) {
  constexpr double most = 9.2e14;  // more would overflow the ticks
  // NaN needs its own test, because every comparison with it is false and it would pass the range
  // check into the cast.
  if (std::isnan(milliseconds)) throw std::invalid_argument("A time span cannot be made of NaN");
  if (std::abs(milliseconds) > most) throw std::out_of_range("A time span cannot be that long");
  // Spans are rounded to whole milliseconds: 1.2346 seconds become 1235 milliseconds.
  return TimeSpan(static_cast<std::int64_t>(std::round(milliseconds)) * TimeSpan::TicksPerMillisecond);
}

}  // namespace

TimeSpan TimeSpan::FromDays(double days) {
  return FromMilliseconds(days * 86'400'000);
}
TimeSpan TimeSpan::FromHours(double hours) {
  return FromMilliseconds(hours * 3'600'000);
}
TimeSpan TimeSpan::FromMinutes(double minutes) {
  return FromMilliseconds(minutes * 60'000);
}
TimeSpan TimeSpan::FromSeconds(double seconds) {
  return FromMilliseconds(seconds * 1000);
}

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, DateTimeKind kind) : _kind(kind) {
  const std::chrono::year_month_day date(std::chrono::year(year), std::chrono::month(static_cast<unsigned>(month)),
                                         std::chrono::day(static_cast<unsigned>(day)));
  // The plain numbers are checked as well as date.ok(), because chrono may store a day such as 257
  // as another value that looks valid. ok() rejects days that the month lacks, such as February
  // 30.
  const bool isDate = year >= 1 && year <= 9999 && month >= 1 && month <= 12 && day >= 1 && day <= 31 && date.ok();
  const bool isTime = hour >= 0 && hour < 24 && minute >= 0 && minute < 60 && second >= 0 && second < 60;
  if (!isDate || !isTime) OutOfRange();
  const TimeSpan time = std::chrono::hours(hour) + std::chrono::minutes(minute) + std::chrono::seconds(second);
  _ticks = Checked((TimeSpan(std::chrono::sys_days(date) - FirstDay) + time).Ticks());
}

DateTime DateTime::UtcNow() {
  return DateTime(UnixEpoch + TimeSpan(Engine::Clock::Utc().time_since_epoch()).Ticks(), DateTimeKind::Utc);
}

DateTime DateTime::ToLocalTime() const {
  // A local time returns as it is, or the offset would be added twice; any other kind is taken as
  // UTC.
  if (_kind == DateTimeKind::Local) return *this;
  const std::time_t seconds = (_ticks - UnixEpoch) / TimeSpan::TicksPerSecond;
  std::tm local{};
  localtime_r(&seconds, &local);
  const std::int64_t ticks = _ticks + local.tm_gmtoff * TimeSpan::TicksPerSecond;
  // Near either end of the range the offset could lead outside it, so the result stops at the
  // first or last tick.
  return DateTime(std::clamp<std::int64_t>(ticks, 0, MaxTicks), DateTimeKind::Local);
}

DateTime DateTime::operator+(TimeSpan span) const {
  std::int64_t ticks = 0;
  // Signed overflow is undefined in C++, so the sum must be tested while it is made.
  if (__builtin_add_overflow(_ticks, span.Ticks(), &ticks)) OutOfRange();
  return DateTime(ticks, _kind);
}

void DateTime::OutOfRange() {
  throw std::out_of_range("There is no such date between the years 1 and 9999");
}

std::chrono::year_month_day DateTime::Calendar() const {
  return std::chrono::year_month_day(FirstDay + std::chrono::days(_ticks / TimeSpan::TicksPerDay));
}

}  // namespace Veltrane
