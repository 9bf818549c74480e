#include "engine/ui/motion/ui_tweens.h"

#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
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
float FillAmount(Image& image) {
  return image.Fill.Amount;
}
float AnchoredX(RectTransform& rect) {
  return rect.AnchoredPosition().X;
}
float AnchoredY(RectTransform& rect) {
  return rect.AnchoredPosition().Y;
}
void SetAnchoredX(RectTransform& rect, float x) {
  rect.SetAnchoredPosition({x, AnchoredY(rect)});
}
void SetAnchoredY(RectTransform& rect, float y) {
  rect.SetAnchoredPosition({AnchoredX(rect), y});
}
void SetSize(RectTransform& rect, Vec2 size) {
  rect.SetSize(size);
}

}  // namespace

Tween FadeTo(CanvasGroup& group, float alpha, float duration) {
  return Tween::To<&GroupAlpha, &SetGroupAlpha>(group, alpha, duration);
}
Tween FadeTo(Graphic& graphic, float alpha, float duration) {
  return Tween::To<&Alpha, &Graphic::SetAlpha>(graphic, alpha, duration);
}
Tween ColorTo(Graphic& graphic, Color color, float duration) {
  return Tween::To<&ColorOf, &SetColor>(graphic, color, duration);
}
Tween FillTo(Image& image, float amount, float duration) {
  return Tween::To<&FillAmount, &Image::SetFillAmount>(image, amount, duration);
}

Tween AnchoredMoveTo(RectTransform& rect, Vec2 position, float duration) {
  return Tween::To<&RectTransform::AnchoredPosition, &RectTransform::SetAnchoredPosition>(rect, position, duration);
}
Tween AnchoredMoveXTo(RectTransform& rect, float x, float duration) {
  return Tween::To<&AnchoredX, &SetAnchoredX>(rect, x, duration);
}
Tween AnchoredMoveYTo(RectTransform& rect, float y, float duration) {
  return Tween::To<&AnchoredY, &SetAnchoredY>(rect, y, duration);
}
Tween SizeTo(RectTransform& rect, Vec2 size, float duration) {
  return Tween::To<&RectTransform::Size, &SetSize>(rect, size, duration);
}

Tween SlideTo(SlidingControl& slider, float value, float duration) {
  return Tween::To<&SlidingControl::Value, &SlidingControl::SetValue>(slider, value, duration);
}

}  // namespace Engine
