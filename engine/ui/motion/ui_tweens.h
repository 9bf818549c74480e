#pragma once

#include "engine/motion/tween.h"

namespace Engine {

class CanvasGroup;
class Graphic;
class RectTransform;
class SlidingControl;

// Tweens for UI components. See transform_tweens.h for those that apply to any object.
Tween FadeTo(CanvasGroup& group, float alpha, float duration);
Tween FadeTo(Graphic& graphic, float alpha, float duration);
Tween ColorTo(Graphic& graphic, Color color, float duration);

/// From the anchors to the pivot, in units of the canvas.
Tween AnchoredMoveYTo(RectTransform& rect, float y, float duration);

Tween SlideTo(SlidingControl& slider, float value, float duration);

}  // namespace Engine
