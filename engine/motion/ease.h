#pragma once

#include "engine/object/type.h"

namespace Engine {

/// Easing: In starts slowly, Out ends slowly. The numbers are stored, so they must never change.
enum class Ease {
  Linear = 0,
  InSine = 1,
  OutSine = 2,
  InOutSine = 3,
  InQuad = 4,
  OutQuad = 5,
  InOutQuad = 6,
  InCubic = 7,
  OutCubic = 8,
  InOutCubic = 9,
  InQuart = 10,
  OutQuart = 11,
  InOutQuart = 12,
  InQuint = 13,
  OutQuint = 14,
  InOutQuint = 15,
  InExpo = 16,
  OutExpo = 17,
  InOutExpo = 18,
  InCirc = 19,
  OutCirc = 20,
  InOutCirc = 21,
  InElastic = 22,
  OutElastic = 23,
  InOutElastic = 24,  // oscillates around the end value
  InBack = 25,
  OutBack = 26,
  InOutBack = 27,  // overshoots a little
  InBounce = 28,
  OutBounce = 29,
  InOutBounce = 30,
  OutStrongBounce = 31
};

void Describe(EnumBuilder<Ease>& values);

/// The value at time t, for start b, change c and duration d.
using EaseFunction = float (*)(float t, float b, float c, float d);

/// Null for an invalid value.
EaseFunction FunctionOf(Ease ease);

namespace Eases {

using Function = float(float t, float b, float c, float d);

Function Linear;
Function InSine, OutSine, InOutSine;
Function InQuad, OutQuad, InOutQuad;
Function InCubic, OutCubic, InOutCubic;
Function InQuart, OutQuart, InOutQuart;
Function InQuint, OutQuint, InOutQuint;
Function InExpo, OutExpo, InOutExpo;
Function InCirc, OutCirc, InOutCirc;
Function InElastic, OutElastic, InOutElastic;
Function InBack, OutBack, InOutBack;
Function InBounce, OutBounce, InOutBounce, OutStrongBounce;

}  // namespace Eases

}  // namespace Engine
