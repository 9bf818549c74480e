/*
 * Reads the local and the server clock, adds the debug offset when it is switched on, and does
 * calendar arithmetic. The DateTime getters build on the timestamp getters, so each clock is
 * shifted in one place.
 */
#include "game/model/time/date_utils.h"

#include "framework/core/debug/debug_preferences.h"
#include "framework/core/services/services.h"
#include "framework/util/time/time_utils.h"

namespace Zelkin {

using Veltrane::DateTime;
using Veltrane::TimeUtils;

Veltrane::IDebugPreferences* DateUtils::DebugSettings() {
  Veltrane::Services* services = Veltrane::Services::Instance();
  return services ? services->Resolve<Veltrane::IDebugPreferences>() : nullptr;
}

std::int64_t DateUtils::NowLocalTimestamp() {
  const auto* debug = DebugSettings();
  const bool isShifted = debug && debug->FakeTimestampEnabled();
  return TimeUtils::GetTimestamp(DateTime::UtcNow().ToLocalTime()) +
         (isShifted ? debug->FakeTimestampLocalOffset() : 0);
}

DateTime DateUtils::NowLocal() {
  return TimeUtils::GetDateTime(NowLocalTimestamp());
}

std::int64_t DateUtils::NowServerTimestamp() {
  const auto* debug = DebugSettings();
  const bool isShifted = debug && debug->FakeTimestampEnabled();
  return TimeUtils::Timestamp() + (isShifted ? debug->FakeTimestampServerOffset() : 0);
}

DateTime DateUtils::NowServer() {
  return TimeUtils::GetDateTime(NowServerTimestamp());
}

std::string DateUtils::DateId(const DateTime& date) {
  // The zero padding keeps ids of four-digit years in date order when they are compared as text.
  return Engine::Format("{0}{1:00}{2:00}", date.Year(), date.Month(), date.Day());
}

int DateUtils::GetWeekOfYear(const DateTime& date) {
  constexpr int kMonday = 1;
  // 4 January always lies in week 1, so the Monday on or before it starts that week.
  const DateTime firstWeek = GetPreviousDayOfWeekForDate(kMonday, DateTime(date.Year(), 1, 4));
  // 3 January 2021 comes before Monday the 4th, so it takes the week of 31 December 2020. That is
  // 367 days after 30 December 2019, and 367 / 7 + 1 gives week 53.
  if (date < firstWeek) return GetWeekOfYear(DateTime(date.Year() - 1, 12, 31));
  return (date - firstWeek).Days() / 7 + 1;
}

DateTime DateUtils::GetPreviousDayOfWeekForDate(int previousDayOfWeek, const DateTime& date) {
  // From Sunday back to Monday is MathMod(0 - 1, 7), 6 days; a plain remainder would give -1.
  return date.Date() - std::chrono::days(MathMod(date.DayOfWeek() - previousDayOfWeek, 7));
}

DateTime DateUtils::GetNextDayOfWeekForDate(int nextDayOfWeek, const DateTime& date) {
  return date.Date() + std::chrono::days(MathMod(nextDayOfWeek - date.DayOfWeek(), 7));
}

}  // namespace Zelkin
