/*
 * Computes eased values from elapsed time, and finds the function that belongs to a stored ease
 * number. The functions share no state: each turns t / d into a progress, bends it, scales it by
 * the change c and adds the start b, so that t = 0 gives b and t = d gives b + c. They divide by
 * d, which must not be zero, and do not clamp t, so the caller keeps it between 0 and d.
 */
#include "engine/motion/ease.h"

#include <cmath>

namespace Engine {

namespace {

constexpr float Pi = 3.1415927f, HalfPi = 1.5707964f, TwoPi = 6.2831855f;

// The helpers calculate in double and round once at the end, which keeps the float results close
// to exact.
float Sin(float angle) {
  return static_cast<float>(std::sin(static_cast<double>(angle)));
}
float Cos(float angle) {
  return static_cast<float>(std::cos(static_cast<double>(angle)));
}
float TwoTo(float power) {
  return static_cast<float>(std::pow(2.0, static_cast<double>(power)));
}
// The tolerance is absolute: where t itself is compared, it is in units of time, not a share of
// the duration.
bool Near(float a, float b) {
  return std::abs(a - b) <= 0.0001f;
}

}  // namespace

void Describe(EnumBuilder<Ease>& values) {
  using enum Ease;
  values.Values<Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart,
                OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc,
                InOutCirc, InElastic, OutElastic, InOutElastic, InBack, OutBack, InOutBack, InBounce, OutBounce,
                InOutBounce, OutStrongBounce>();
}

EaseFunction FunctionOf(Ease ease) {
  // Indexed by the number of the ease, so the order must match the enum: entry 6 is InOutQuad. A
  // new ease needs its function at the same position.
  static constexpr EaseFunction functions[] = {
      Eases::Linear,      Eases::InSine,         Eases::OutSine,    Eases::InOutSine,  Eases::InQuad,
      Eases::OutQuad,     Eases::InOutQuad,      Eases::InCubic,    Eases::OutCubic,   Eases::InOutCubic,
      Eases::InQuart,     Eases::OutQuart,       Eases::InOutQuart, Eases::InQuint,    Eases::OutQuint,
      Eases::InOutQuint,  Eases::InExpo,         Eases::OutExpo,    Eases::InOutExpo,  Eases::InCirc,
      Eases::OutCirc,     Eases::InOutCirc,      Eases::InElastic,  Eases::OutElastic, Eases::InOutElastic,
      Eases::InBack,      Eases::OutBack,        Eases::InOutBack,  Eases::InBounce,   Eases::OutBounce,
      Eases::InOutBounce, Eases::OutStrongBounce};
  const auto index = static_cast<std::size_t>(ease);
  // The cast turns a negative number into a huge index, so this one comparison covers both ends.
  return index < std::size(functions) ? functions[index] : nullptr;
}

namespace Eases {

float Linear(float t, float b, float c, float d) {
  const float u = t / d;
  // Weighting start and end, rather than adding c * u to b, yields exactly b + c at u = 1.
  return (1 - u) * b + u * (b + c);
}

float InSine(float t, float b, float c, float d) {
  return -c * Cos(t / d * HalfPi) + c + b;
}
float OutSine(float t, float b, float c, float d) {
  return c * Sin(t / d * HalfPi) + b;
}
float InOutSine(float t, float b, float c, float d) {
  // The cosine falls from 1 to -1, so the factor of c rises from 0 to 1.
  return -c / 2 * (Cos(Pi * t / d) - 1) + b;
}

float InQuad(float t, float b, float c, float d) {
  const float u = t / d;
  return c * u * u + b;
}
float OutQuad(float t, float b, float c, float d) {
  const float u = t / d;
  // Equals 1 - (1 - u)² as a share of c: halfway through the time, 0.75 of the change is done.
  return -c * u * (u - 2) + b;
}
float InOutQuad(float t, float b, float c, float d) {
  const float v = t / (d / 2);
  // v runs from 0 to 2, each unit being one half of the motion. At v = 1 both formulas give c / 2
  // + b, so the halves join without a jump.
  return v < 1 ? c / 2 * v * v + b : -c / 2 * ((v - 1) * (v - 3) - 1) + b;
}

float InCubic(float t, float b, float c, float d) {
  const float u = t / d;
  return c * u * u * u + b;
}
float OutCubic(float t, float b, float c, float d) {
  // w runs from -1 to 0, the time left with a minus sign. An odd power keeps that sign, so adding
  // 1 gives a rise from 0 to 1.
  const float w = t / d - 1;
  return c * (w * w * w + 1) + b;
}
float InOutCubic(float t, float b, float c, float d) {
  const float v = t / (d / 2), w = v - 2;
  return v < 1 ? c / 2 * v * v * v + b : c / 2 * (w * w * w + 2) + b;
}

float InQuart(float t, float b, float c, float d) {
  const float u = t / d;
  return c * u * u * u * u + b;
}
float OutQuart(float t, float b, float c, float d) {
  const float w = t / d - 1;
  // An even power loses the sign of w, so here the term is negated instead.
  return -c * (w * w * w * w - 1) + b;
}
float InOutQuart(float t, float b, float c, float d) {
  const float v = t / (d / 2), w = v - 2;
  return v < 1 ? c / 2 * v * v * v * v + b : -c / 2 * (w * w * w * w - 2) + b;
}

float InQuint(float t, float b, float c, float d) {
  const float u = t / d;
  return c * u * u * u * u * u + b;
}
float OutQuint(float t, float b, float c, float d) {
  const float w = t / d - 1;
  return c * (w * w * w * w * w + 1) + b;
}
float InOutQuint(float t, float b, float c, float d) {
  const float v = t / (d / 2), w = v - 2;
  return v < 1 ? c / 2 * v * v * v * v * v + b : c / 2 * (w * w * w * w * w + 2) + b;
}

float InExpo(float t, float b, float c, float d) {
  // At t = 0 the power is still 2^-10, about 0.001 of c, so the exact start is returned instead.
  return Near(t, 0) ? b : c * TwoTo(10 * (t / d - 1)) + b;
}
float OutExpo(float t, float b, float c, float d) {
  return Near(t, d) ? b + c : c * (1 - TwoTo(-10 * t / d)) + b;
}
float InOutExpo(float t, float b, float c, float d) {
  if (Near(t, 0)) return b;
  if (Near(t, d)) return b + c;
  const float v = t / (d / 2);
  return v < 1 ? c / 2 * TwoTo(10 * (v - 1)) + b : c / 2 * (2 - TwoTo(-10 * (v - 1))) + b;
}

float InCirc(float t, float b, float c, float d) {
  const float u = t / d;
  // A quarter circle. Outside 0 to d the root would be taken of a negative number, giving NaN.
  return -c * (std::sqrt(1 - u * u) - 1) + b;
}
float OutCirc(float t, float b, float c, float d) {
  const float w = t / d - 1;
  return c * std::sqrt(1 - w * w) + b;
}
float InOutCirc(float t, float b, float c, float d) {
  const float v = t / (d / 2), w = v - 2;
  return v < 1 ? -c / 2 * (std::sqrt(1 - v * v) - 1) + b : c / 2 * (std::sqrt(1 - w * w) + 1) + b;
}

float InElastic(float t, float b, float c, float d) {
  // p is the length of one swing, 0.3 of the duration. Shifting by p / 4 puts the sine at -1 when
  // w is 0, so the growing wave arrives at b + c.
  const float w = t / d - 1, p = 0.3f * d;
  if (Near(t, 0)) return b;
  if (Near(w, 0)) return b + c;
  return -c * TwoTo(10 * w) * Sin((w * d - p / 4) * TwoPi / p) + b;
}
float OutElastic(float t, float b, float c, float d) {
  const float u = t / d, p = 0.3f * d;
  if (Near(t, 0)) return b;
  if (Near(u, 1)) return b + c;
  return c * TwoTo(-10 * u) * Sin((u * d - p / 4) * TwoPi / p) + c + b;
}
float InOutElastic(float t, float b, float c, float d) {
  const float v = t / (d / 2), p = 0.45000002f * d;
  if (Near(t, 0)) return b;
  if (Near(v, 2)) return b + c;
  // In the middle w is 0 and swing is -1, so both branches below give c / 2 + b.
  const float w = v - 1, swing = Sin((w * d - p / 4) * TwoPi / p);
  return v < 1 ? -c / 2 * TwoTo(10 * w) * swing + b : c / 2 * TwoTo(-10 * w) * swing + c + b;
}

float InBack(float t, float b, float c, float d) {
  const float u = t / d;
  // The two factors differ by 1, which makes the end exact. The result lies behind the start until
  // u is about 0.63, at most by about a tenth of c.
  return c * u * u * (2.70158f * u - 1.70158f) + b;
}
float OutBack(float t, float b, float c, float d) {
  const float w = t / d - 1;
  return c * (w * w * (2.70158f * w + 1.70158f) + 1) + b;
}
float InOutBack(float t, float b, float c, float d) {
  const float v = t / (d / 2), w = v - 2;
  return v < 1 ? c / 2 * v * v * (3.5949094f * v - 2.5949094f) + b
               : c / 2 * (w * w * (3.5949094f * w + 2.5949094f) + 2) + b;
}

float InBounce(float t, float b, float c, float d) {
  // OutBounce run backwards and upside down. It is called with start 0 so that b is added only
  // once.
  return c - OutBounce(d - t, 0, c, d) + b;
}
float OutBounce(float t, float b, float c, float d) {
  const float u = t / d;
  // A parabola with its lowest point at middle. The first reaches 1 at u = 0.3636, since 7.5625 *
  // 0.3636² = 1. Each later arc starts and ends at 1 and dips less: to 0.75, 0.9375 and 0.984375.
  const auto arc = [&](float middle, float height) { return c * (7.5625f * (u - middle) * (u - middle) + height) + b; };
  if (u < 0.36363637f) return arc(0, 0);
  if (u < 0.72727275f) return arc(0.54545456f, 0.75f);
  if (u < 0.90909094f) return arc(0.8181818f, 0.9375f);
  return arc(0.95454544f, 0.984375f);
}
float InOutBounce(float t, float b, float c, float d) {
  // Each half plays a whole bounce at double speed and half height; they meet at c / 2 + b.
  return t < d / 2 ? (c - OutBounce(d - 2 * t, 0, c, d)) / 2 + b : OutBounce(2 * t - d, 0, c, d) / 2 + c / 2 + b;
}
float OutStrongBounce(float t, float b, float c, float d) {
  const float w = t / d - 1;
  // Passes the end value at a sixth of the duration and peaks near u = 0.44, about 51% of c beyond
  // it.
  return c * (w * w * (6 * w + 5) + 1) + b;
}

}  // namespace Eases

}  // namespace Engine
