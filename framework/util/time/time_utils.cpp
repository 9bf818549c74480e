/*
 * Keeps the offset between the device's clock and the game clock, converts timestamps to dates and
 * turns durations into text. The offset, its change event and the unit-name lookup sit together in
 * one GameClock, which TimeState finds anew on every access. For text, PartOf cuts a span into
 * units and NameOfUnit supplies the word after each number. The format-string overload of
 * FormatTime uses neither rounding nor unit names.
 */
#include "framework/util/time/time_utils.h"

#include <algorithm>
#include <cmath>

#include "engine/frame/loop.h"
#include "engine/object/text.h"

namespace Veltrane {

namespace {

struct GameClock : Engine::Object {
  TimeSpan Offset;
  Engine::Event<TimeSpan> OffsetChanged;
  TimeUtils::UnitTexts UnitTexts;
};
/// The running game's clock state, or a static one for tools without a Loop.
GameClock& TimeState() {
  // Whatever is set here while no game is playing stays here: the Loop's own GameClock starts
  // without that offset, those handlers and those texts.
  static GameClock withoutGame;
  return Engine::Loop::IsPlaying() ? Engine::Loop::Current().Part<GameClock>() : withoutGame;
}

struct UnitText {
  const char* Key;
  const char* Default;
};
struct UnitNames {
  UnitText One, Many, Short;
};
// Indexed by the value of TimeType, so the rows must stay in the order DAY, HOUR, MIN, SEC.
constexpr UnitNames Names[] = {
    {{"timeUtils.Day", "day"}, {"timeUtils.Days", "days"}, {"timeUtils.DayShort", "d"}},
    {{"timeUtils.Hour", "hour"}, {"timeUtils.Hours", "hours"}, {"timeUtils.HourShort", "h"}},
    {{"timeUtils.Min", "minute"}, {"timeUtils.Mins", "minutes"}, {"timeUtils.MinShort", "m"}},
    {{"timeUtils.Sec", "second"}, {"timeUtils.Secs", "seconds"}, {"timeUtils.SecShort", "s"}},
};

std::string NameOfUnit(TimeType unit, int value, bool useShortUnits) {
  // The unsigned cast turns a negative value into a huge one, so anything outside the enum uses
  // the seconds row, just as PartOf falls back to seconds.
  const UnitNames& names = Names[std::min(static_cast<unsigned>(unit), 3u)];
  // Only exactly 1 is singular; 0 and -1 take the plural. Short names have no plural form.
  const UnitText& text = useShortUnits ? names.Short : value == 1 ? names.One : names.Many;
  return TimeState().UnitTexts ? TimeState().UnitTexts(text.Key, text.Default) : text.Default;
}

int PartOf(TimeSpan time, TimeType unit) {
  switch (unit) {
    case TimeType::DAY:
      return time.Days();
    case TimeType::HOUR:
      return time.Hours();
    case TimeType::MIN:
      return time.Minutes();
    default:
      return time.Seconds();
  }
}

}  // namespace

TimeSpan TimeUtils::Offset() {
  return TimeState().Offset;
}

void TimeUtils::SetOffset(TimeSpan offset) {
  if (offset == TimeState().Offset) return;
  // Must be computed before the new offset is stored, or the change would come out as zero. Going
  // from 5 s to 3 s raises -2 s.
  const TimeSpan change = offset - TimeState().Offset;
  TimeState().Offset = offset;
  // Raised last, so a handler that reads Offset() already sees the new value.
  TimeState().OffsetChanged.Raise(change);
}

Engine::Event<TimeSpan>& TimeUtils::OffsetChanged() {
  return TimeState().OffsetChanged;
}

DateTime TimeUtils::GetDateTime(std::int64_t timestamp) {
  return Epoch + TimeSpan::FromSeconds(static_cast<double>(timestamp));
}

DateTime TimeUtils::GetTime(double timestamp) {
  return (Epoch + TimeSpan::FromSeconds(timestamp)).ToLocalTime();
}

int TimeUtils::GetSecondsUntilDay(const DateTime& currentDay, int amountOfDays) {
  // Negative when that midnight has passed: 18:00 with 0 days gives -64800. TicksPerDay makes the
  // product 64-bit; the int result covers about 24,855 days.
  const std::int64_t ticks = amountOfDays * TimeSpan::TicksPerDay - currentDay.TimeOfDay().Ticks();
  return static_cast<int>(ticks / TimeSpan::TicksPerSecond);
}

Engine::Routine TimeUtils::WaitForRealSeconds(float time) {
  // The end is a fixed timestamp while the clock is read again each frame: with 10 s left, raising
  // the offset by 4 s leaves 6 s. The sum must be a double, since a float near 1.7 billion moves
  // in steps of 128 s.
  const double end = TimestampDouble() + time;
  while (TimestampDouble() < end) co_yield Engine::Routine::NextFrame{};
}

std::string TimeUtils::FormatTime(float seconds, bool separateNumberAndUnit, bool useShortUnits) {
  // FromSeconds rounds to the millisecond before the floor applies, so 59.9996 s becomes "1 minute
  // 0 seconds".
  return GetLocalizedTimeWithTypes(TimeSpan::FromSeconds(seconds), StandardTimeType(), 2, RoundingMode::FLOOR,
                                   separateNumberAndUnit, useShortUnits);
}

std::string TimeUtils::FormatTime(std::int64_t seconds, bool separateNumberAndUnit) {
  return FormatTime(static_cast<float>(seconds), separateNumberAndUnit, false);
}

std::string TimeUtils::FormatTime(TimeSpan time, std::string_view format) {
  return Engine::Format(format, time.Days(), time.Hours(), time.Minutes(), time.Seconds());
}

const std::vector<TimeType>& TimeUtils::StandardTimeType() {
  static const std::vector<TimeType> all = {TimeType::DAY, TimeType::HOUR, TimeType::MIN, TimeType::SEC};
  return all;
}

std::string TimeUtils::GetLocalizedTimeWithTypes(TimeSpan time, const std::vector<TimeType>& units, int maxTypesToShow,
                                                 RoundingMode roundingMode, bool separateNumberAndUnit,
                                                 bool useShortUnits) {
  std::string text;
  int shown = 0;
  for (std::size_t at = 0; at < units.size(); ++at) {
    const TimeType unit = units[at];
    const bool isLast = at + 1 == units.size();
    // The last unit rounds the whole span first and then takes its component: 89.2 s with CEIL
    // becomes 90 s, which shows 30 after the minute. Earlier units are simply truncated.
    const int value = PartOf(isLast ? GetRoundingCorrection(time, unit, roundingMode) : time, unit);
    // The last unit is kept even at zero, so an empty span reads "0 seconds" rather than nothing.
    // Zeros after a shown unit also stay: "1 day 0 hours".
    if (value == 0 && shown == 0 && !isLast) continue;
    text += Engine::ToText(value) + (separateNumberAndUnit ? " " : "") + NameOfUnit(unit, value, useShortUnits);
    // The count is at least 1 here, so a limit of 0 never matches. Leaving before the space is
    // added avoids a trailing one.
    if (++shown == maxTypesToShow) break;
    if (!isLast) text += ' ';
  }
  return text;
}

TimeSpan TimeUtils::GetRoundingCorrection(TimeSpan time, TimeType unit, RoundingMode roundingMode) {
  switch (unit) {
    case TimeType::DAY:
      return TimeSpan::FromDays(Round(time.TotalDays(), roundingMode));
    case TimeType::HOUR:
      return TimeSpan::FromHours(Round(time.TotalHours(), roundingMode));
    case TimeType::MIN:
      return TimeSpan::FromMinutes(Round(time.TotalMinutes(), roundingMode));
    case TimeType::SEC:
      return TimeSpan::FromSeconds(Round(time.TotalSeconds(), roundingMode));
  }
  // A unit outside the enum gives an empty span.
  return TimeSpan();
}

double TimeUtils::Round(double value, RoundingMode mode) {
  switch (mode) {
    case RoundingMode::CEIL:
      return std::ceil(value);
    case RoundingMode::ROUND:
      // Follows the current floating-point rounding mode, by default half to even: 2.5 gives 2 and
      // 3.5 gives 4.
      return std::nearbyint(value);
    case RoundingMode::FLOOR:
      return std::floor(value);
  }
  return value;
}

void TimeUtils::SetUnitTexts(UnitTexts texts) {
  TimeState().UnitTexts = std::move(texts);
}

}  // namespace Veltrane
