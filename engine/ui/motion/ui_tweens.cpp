/*
 * Makes tweens for UI components by handing Tween::To a getter and a setter as template arguments.
 * The small functions below serve as accessors where a plain field or a single coordinate is
 * animated; otherwise the component's own methods are passed.
 */
#include "engine/ui/motion/ui_tweens.h"

#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/graphic.h"
#include "engine/ui/widgets/slider.h"

namespace Engine {

namespace {

float GroupAlpha(CanvasGroup& group) {
  return group.Alpha;
}
void SetGroupAlpha(CanvasGroup& group, float alpha) {
  group.Alpha = alpha;
}
float Alpha(Graphic& graphic) {
  return graphic.Color.A;
}
Color ColorOf(Graphic& graphic) {
  return graphic.Color;
}
void SetColor(Graphic& graphic, Color color) {
  graphic.Color = color;
}
float AnchoredY(RectTransform& rect) {
  return rect.AnchoredPosition().Y;
}
void SetAnchoredY(RectTransform& rect, float y) {
  // X is read anew at each call, so something else may move the rectangle sideways in the
  // meantime.
  rect.SetAnchoredPosition({rect.AnchoredPosition().X, y});
}

}  // namespace

Tween FadeTo(CanvasGroup& group, float alpha, float duration) {
  return Tween::To<&GroupAlpha, &SetGroupAlpha>(group, alpha, duration);
}
Tween FadeTo(Graphic& graphic, float alpha, float duration) {
  return Tween::To<&Alpha, &Graphic::SetAlpha>(graphic, alpha, duration);
}
Tween ColorTo(Graphic& graphic, Color color, float duration) {
  // Writes the whole color including alpha, so it competes with a FadeTo that runs on the same
  // graphic.
  return Tween::To<&ColorOf, &SetColor>(graphic, color, duration);
}
Tween AnchoredMoveYTo(RectTransform& rect, float y, float duration) {
  return Tween::To<&AnchoredY, &SetAnchoredY>(rect, y, duration);
}
Tween SlideTo(SlidingControl& slider, float value, float duration) {
  return Tween::To<&SlidingControl::Value, &SlidingControl::SetValue>(slider, value, duration);
}

}  // namespace Engine
