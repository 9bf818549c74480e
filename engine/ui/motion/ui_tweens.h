#pragma once

#include "engine/motion/tween.h"

namespace Engine {

class CanvasGroup;
class Graphic;
class Image;
class RectTransform;
class SlidingControl;

// Tweens for UI components. See transform_tweens.h for those that apply to any object.
Tween FadeTo(CanvasGroup& group, float alpha, float duration);
Tween FadeTo(Graphic& graphic, float alpha, float duration);
Tween ColorTo(Graphic& graphic, Color color, float duration);
Tween FillTo(Image& image, float amount, float duration);

/// From the anchors to the pivot, in units of the canvas.
Tween AnchoredMoveTo(RectTransform& rect, Vec2 position, float duration);
Tween AnchoredMoveXTo(RectTransform& rect, float x, float duration);
Tween AnchoredMoveYTo(RectTransform& rect, float y, float duration);
Tween SizeTo(RectTransform& rect, Vec2 size, float duration);

Tween SlideTo(SlidingControl& slider, float value, float duration);

}  // namespace Engine
