#pragma once

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/motion/ease.h"

namespace Veltrane {

/// The eases by their numbers, which settings store.
using EaseType = Engine::Ease;

/// A point of a curve made of straight pieces.
struct EasePoint {
  float X = 0;  // a share of the duration
  float Y = 0;  // the value there
};
void Describe(Engine::TypeBuilder<EasePoint>& type);

/// The value, t seconds after its start, of a move that begins at b, changes by c and lasts d seconds:
///
///   const float x = Easing::ToFunction(settings.Ease)(elapsed, from, to - from, duration);
class Easing {
 public:
  using Function = Engine::EaseFunction;

  static constexpr float kEPSILON = 0.0001f;
  static constexpr float kPI = 3.1415927f;
  static constexpr float kHALF_PI = 1.5707964f;
  static constexpr float kDOUBLE_PI = 6.2831855f;

  /// None for what is no EaseType.
  static Function ToFunction(EaseType type) { return Engine::FunctionOf(type); }

  static constexpr Function LinearEase = Engine::Eases::Linear;
  static constexpr Function SineEaseIn = Engine::Eases::InSine;
  static constexpr Function SineEaseOut = Engine::Eases::OutSine;
  static constexpr Function SineEaseInOut = Engine::Eases::InOutSine;
  static constexpr Function QuadEaseIn = Engine::Eases::InQuad;
  static constexpr Function QuadEaseOut = Engine::Eases::OutQuad;
  static constexpr Function QuadEaseInOut = Engine::Eases::InOutQuad;
  static constexpr Function CubicEaseIn = Engine::Eases::InCubic;
  static constexpr Function CubicEaseOut = Engine::Eases::OutCubic;
  static constexpr Function CubicEaseInOut = Engine::Eases::InOutCubic;
  static constexpr Function QuartEaseIn = Engine::Eases::InQuart;
  static constexpr Function QuartEaseOut = Engine::Eases::OutQuart;
  static constexpr Function QuartEaseInOut = Engine::Eases::InOutQuart;
  static constexpr Function QuintEaseIn = Engine::Eases::InQuint;
  static constexpr Function QuintEaseOut = Engine::Eases::OutQuint;
  static constexpr Function QuintEaseInOut = Engine::Eases::InOutQuint;
  static constexpr Function ExpoEaseIn = Engine::Eases::InExpo;
  static constexpr Function ExpoEaseOut = Engine::Eases::OutExpo;
  static constexpr Function ExpoEaseInOut = Engine::Eases::InOutExpo;
  static constexpr Function CircleEaseIn = Engine::Eases::InCirc;
  static constexpr Function CircleEaseOut = Engine::Eases::OutCirc;
  static constexpr Function CircleEaseInOut = Engine::Eases::InOutCirc;
  static constexpr Function ElasticEaseIn = Engine::Eases::InElastic;
  static constexpr Function ElasticEaseOut = Engine::Eases::OutElastic;
  static constexpr Function ElasticEaseInOut = Engine::Eases::InOutElastic;
  static constexpr Function BackEaseIn = Engine::Eases::InBack;
  static constexpr Function BackEaseOut = Engine::Eases::OutBack;
  static constexpr Function BackEaseInOut = Engine::Eases::InOutBack;
  static constexpr Function BounceEaseIn = Engine::Eases::InBounce;
  static constexpr Function BounceEaseOut = Engine::Eases::OutBounce;
  static constexpr Function BounceEaseInOut = Engine::Eases::InOutBounce;
  static constexpr Function OutStrongBounce = Engine::Eases::OutStrongBounce;

  /// The value at t of d along points that are sorted by X; before the first one their first piece goes on.
  static float Custom(float t, float d, const std::vector<EasePoint>& timeValues);
  /// Mirrors such a curve: in becomes out.
  static void InvertCustom(std::vector<EasePoint>& timeValues);
  /// -1 when a comes before b, else 1.
  static int SortFuncton(const EasePoint& a, const EasePoint& b) { return a.X < b.X ? -1 : 1; }

  static bool IsEqual(float a, float b) { return std::abs(a - b) <= kEPSILON; }
  static bool IsZero(float v) { return v == 0; }
  static float Lerp(float a, float b, float t) { return (1 - t) * a + t * b; }
  static float Sin(float v) { return static_cast<float>(std::sin(static_cast<double>(v))); }
  static float Cos(float v) { return static_cast<float>(std::cos(static_cast<double>(v))); }
  static float Asin(float v) { return static_cast<float>(std::asin(static_cast<double>(v))); }
  static float Pow(float v, float power) {
    return static_cast<float>(std::pow(static_cast<double>(v), static_cast<double>(power)));
  }
  static float Sqrt(float v) { return std::sqrt(v); }
  static float Abs(float v) { return std::abs(v); }
  static int Min(int a, int b) { return std::min(a, b); }
};

}  // namespace Veltrane
