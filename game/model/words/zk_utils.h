#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

#include "engine/math/vector.h"
#include "engine/object/type.h"
#include "game/model/words/word_data.h"

namespace Engine {
class AnimationPlayer;
class Camera;
class Canvas;
class Graphic;
class RectTransform;
class Transform;
class Tween;
}  // namespace Engine

namespace Zelkin {

/// Small things that the boards share.
class ZKUtils {
 public:
  /// The names are stored in saved levels and tracked.
  enum class WordValidationResult {
    Invalid = 0,
    InBoard = 1,
    InBonus = 2,
    InBoardAlready = 3,
    InBonusAlready = 4,
    BonusCanNotBeCollected = 5,
    BlockedWord = 6,
    TooShort = 7,
    Offensive = 8,
    NO_RESULT = 9
  };

  static constexpr int PointsPerWord = 1;
  static constexpr Engine::Color ColorBasicGreen{0.22352941f, 0.75686276f, 0.2627451f, 1};

  static void DeltaUpdateLocalPosition(Engine::Transform& transform, float deltaX = 0, float deltaY = 0,
                                       float deltaZ = 0);
  /// Shakes along a word's direction; the intensity is in units of the world.
  static Engine::Tween PlayShake(Engine::Transform& transform, WordData::WordDirection wordDirection,
                                 float intensity = 0.2f, float duration = 0.2f);

  /// Plays the default clip; an instant one jumps to its last pose. Null is ignored.
  static void PlayAnimation(Engine::AnimationPlayer* animation, bool instant = false);
  static void PlayAnimationBackwards(Engine::AnimationPlayer* animation, bool instant = false);
  static void PlayAnimationCommon(Engine::AnimationPlayer* animation, bool forward, bool instant);

  /// "01:02:05"; with cutting and without hours, "02:05".
  static std::string GetLocalizedTime(std::int64_t seconds, bool cutZeroMetrics = false);
  static std::string ConcatTime(std::int64_t hours, int minutes, int seconds, bool cutZeroMetrics = false);
  /// "1 hour 2 minutes"
  static std::string GetLocalizedTimeWithTypes(std::int64_t secondsLeft, int valuesToShow = 2,
                                               bool separateTimeAndText = true);

  /// How many placeholders a format has.
  static int StringParameters(std::string_view pattern);

  /// By name in any letter case, or by number. A text that is neither is logged, and the value stays.
  template <class E>
  static bool TryParseEnum(E& enumType, std::string_view value) {
    const auto parsed = ParseEnum(Engine::Type::Of<E>(), value);
    if (parsed) enumType = static_cast<E>(*parsed);
    return parsed.has_value();
  }

 private:
  static std::optional<std::int64_t> ParseEnum(const Engine::Type& type, std::string_view value);
};
void Describe(Engine::EnumBuilder<ZKUtils::WordValidationResult>& values);

class ZKRenderUtils {
 public:
  /// Without a camera the rectangle is seen as its canvas is.
  static int CountCornersVisibleFrom(const Engine::RectTransform& rectTransform, const Engine::Camera* camera);
  static bool IsFullyVisibleFrom(const Engine::RectTransform& rectTransform, const Engine::Camera* camera) {
    return CountCornersVisibleFrom(rectTransform, camera) == 4;
  }
  static bool IsVisibleFrom(const Engine::RectTransform& rectTransform, const Engine::Camera* camera) {
    return CountCornersVisibleFrom(rectTransform, camera) > 0;
  }
  static void CopySortingLayers(const Engine::Canvas& from, Engine::Canvas& to);
  static bool IsTablet();
};

}  // namespace Zelkin
