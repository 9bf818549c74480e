/*
 * Holds stateless helpers for random draws, time, screen measures and number texts. The draws use
 * up values of the shared generator, so a change in their number or order changes what a given
 * seed produces. The two screen measures build on each other: the scale comes from the canvas
 * width.
 */
#include "game/model/words/word_search_utils.h"

#include <cmath>
#include <numbers>
#include <numeric>

#include "engine/input/screen.h"
#include "framework/util/time/time_utils.h"

namespace Zelkin::WordSearch {

namespace {
constexpr float kRadiansPerDegree = std::numbers::pi_v<float> / 180;
}

char16_t Utils::RandomCharacter(std::u16string_view possibleCharacters) {
  if (possibleCharacters.empty()) possibleCharacters = allCharacters;
  return possibleCharacters[Engine::Random::Shared().Range(0, static_cast<int>(possibleCharacters.size()))];
}

int Utils::GetRandomWeightedIndex(const std::vector<int>& weights) {
  int total = std::accumulate(weights.begin(), weights.end(), 0);
  int index = 0;
  // Each round draws among the weights still left. With {2, 3, 5}, index 0 wins 2 of 10; otherwise
  // index 1 wins 3 of 8, which is 3 of 10 overall. The last index needs no draw, and an empty list
  // ends at once with 0.
  for (; index + 1 < std::ssize(weights); ++index) {
    if (Engine::Random::Shared().Range(0, total) < weights[index]) break;
    total -= weights[index];
  }
  return index;
}

Veltrane::DateTime Utils::ConvertMillisecondsToTime(std::int64_t timer) {
  return Veltrane::TimeUtils::Epoch + std::chrono::milliseconds(timer);
}

std::int64_t Utils::ConvertTimeToMilliseconds(const Veltrane::DateTime& time) {
  return Veltrane::TimeUtils::GetTimestampMilliseconds(time);
}

Engine::Rect Utils::ScreenSafeArea() {
  return Engine::Screen::Get().SafeArea();
}

float Utils::CalculateCanvasWidthBaseScreenHeight() {
  const Engine::Vec2 screen = Engine::Screen::Get().Size();
  return BASE_SCREEN_HEIGHT * screen.X / screen.Y;
}

Engine::Vec3 Utils::GetScaleBaseScreenHeight() {
  // A 1080 x 2400 screen gives a width of 1096.2 and a scale of about 0.974. Wider screens are
  // capped at 1, so content never grows.
  const float scale = std::min(1.0f, CalculateCanvasWidthBaseScreenHeight() / BASE_SCREEN_WIDTH);
  return {scale, scale, 1};
}

float Utils::Sin(float angleDegree) {
  return std::sin(angleDegree * kRadiansPerDegree);
}

float Utils::Cos(float angleDegree) {
  return std::cos(angleDegree * kRadiansPerDegree);
}

std::string Utils::ToReadableString(Veltrane::TimeSpan span) {
  std::string text;
  for (const auto& [count, unit] :
       {std::pair{span.Days(), "day"}, {span.Hours(), "hour"}, {span.Minutes(), "minute"}}) {
    // Parts that are zero are left out: one day and five minutes read "1 day, 5 minutes".
    if (count != 0)
      text += Engine::Format("{0}{1} {2}{3}", text.empty() ? "" : ", ", count, unit, count == 1 ? "" : "s");
  }
  return text.empty() ? "0 seconds" : text;
}

std::string Utils::FormatNumber(std::int64_t num) {
  const auto value = static_cast<double>(num);
  // The larger the number, the fewer decimals: two below 100 thousand or 100 million, one from
  // there on. Negative numbers fail both tests and are written out in full.
  if (num >= 1'000'000) return Engine::Format(num >= 100'000'000 ? "{0:0.#}M" : "{0:0.##}M", value / 1e6);
  if (num >= 10'000) return Engine::Format(num >= 100'000 ? "{0:0.#}K" : "{0:0.##}K", value / 1e3);
  return Engine::Format("{0:N0}", num);
}

}  // namespace Zelkin::WordSearch
