#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/math/random.h"
#include "engine/math/vector.h"
#include "engine/object/text.h"
#include "framework/util/time/date_time.h"

namespace Zelkin::WordSearch {

/// Draws, clocks and screen measures of the generated boards. Draws come from the engine's shared generator, so that
/// one seed repeats a whole game.
class Utils {
 public:
  static constexpr float BASE_SCREEN_HEIGHT = 2436, BASE_SCREEN_WIDTH = 1125;
  static constexpr std::u16string_view allCharacters = u"abcdefghijklmnopqrstuvwxyz";

  static char16_t RandomCharacter(std::u16string_view possibleCharacters = allCharacters);
  /// Each index with the probability of its weight; 0 for no weights.
  static int GetRandomWeightedIndex(const std::vector<int>& weights);

  /// "a, b, "
  template <class Items = std::initializer_list<Engine::FormatValue>>
  static std::string ArrayToString(const Items& items) {
    std::string text;
    for (const auto& item : items) text += Engine::Format("{0}, ", item);
    return text;
  }

  // The device's clocks; numbers are milliseconds since 1970.
  static Veltrane::DateTime GetCurrentUtc() { return Veltrane::DateTime::UtcNow(); }
  static std::int64_t GetCurrentUtcLong() { return ConvertTimeToMilliseconds(GetCurrentUtc()); }
  static Veltrane::DateTime GetCurrentLocalTime() { return GetCurrentUtc().ToLocalTime(); }
  static std::int64_t GetCurrentLocalTimeMilliseconds() { return ConvertTimeToMilliseconds(GetCurrentLocalTime()); }
  static Veltrane::DateTime ConvertMillisecondsToTime(std::int64_t timer);
  static std::int64_t ConvertTimeToMilliseconds(const Veltrane::DateTime& time);

  static Engine::Rect ScreenSafeArea();
  /// The width of a canvas that is as high as the reference screen.
  static float CalculateCanvasWidthBaseScreenHeight();
  /// Shrinks content on a screen that is narrower than the reference.
  static Engine::Vec3 GetScaleBaseScreenHeight();

  static float Sin(float angleDegree);
  static float Cos(float angleDegree);

  /// "1 day, 2 hours"; seconds are never shown.
  static std::string ToReadableString(Veltrane::TimeSpan span);
  /// "9,999", "12.34K", "123.4M"
  static std::string FormatNumber(std::int64_t num);
};

}  // namespace Zelkin::WordSearch
