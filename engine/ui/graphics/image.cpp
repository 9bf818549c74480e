/*
 * Paints sprites, plain areas and pictures. Both classes return early when their colour is clear,
 * take the paint from PaintWith and leave the drawing to the painter; Image first chooses one of
 * several ways to draw.
 */
#include "engine/ui/graphics/image.h"

namespace Engine {

// ---------------------------------------------------------------- Image

void Image::Describe(TypeBuilder<Image>& type) {
  type.Base<Graphic>()
      .Field("sprite", &Image::Sprite)
      .Field("keepsProportions", &Image::KeepsProportions)
      .Field("tiled", &Image::IsTiled)
      .Field("pixelsPerUnitMultiplier", &Image::PixelsPerUnitMultiplier)
      .Field("fill", &Image::Fill, &Engine::Fill::Method)
      .Field("fillAmount", &Image::Fill, &Engine::Fill::Amount)
      .Field("fillOrigin", &Image::Fill, &Engine::Fill::Origin)
      .Field("fillClockwise", &Image::Fill, &Engine::Fill::IsClockwise)
      .Field("radius", &Image::Radius)
      .Field("frame", &Image::Frame)
      .Field("softness", &Image::Softness)
      .Field("bottomColor", &Image::BottomColor);
}

void Image::OnPaint(Painter& painter) {
  if (Color.A <= 0) return;
  Rect area = RectTransform().Rect();
  // Without a bottom colour both ends of the gradient are equal, which gives a flat area.
  if (!Sprite)
    return painter.Draw(area, {Radius, Frame, Softness}, PaintWith({Color, BottomColor.value_or(Color)}), Fill);
  if (KeepsProportions) {
    const Vec2 size = Sprite->Size(), room = area.Size();
    // The smaller ratio fits both sides: a 200 x 100 sprite in a 100 x 100 room has ratios 0.5 and
    // 1 and shows as 100 x 50, centred.
    const Vec2 shown = size * std::min(room.X / size.X, room.Y / size.Y);
    area = Rect::FromCorners(area.Center() - shown / 2, area.Center() + shown / 2);
  }
  const Paint paint = PaintWith(Color);
  // At 100 pixels per unit and a multiplier of 2 this is 0.5, so borders and tiles shrink to half.
  const float scale = 100 / (Sprite->PixelsPerUnit * PixelsPerUnitMultiplier);
  // The first match wins: a sprite with a fill method is neither tiled nor sliced, and a tiled one
  // ignores its border.
  if (Fill.Method != FillMethod::None) {
    painter.Draw(*Sprite, area, paint, Fill);
  } else if (IsTiled) {
    painter.DrawTiled(*Sprite, area, paint, scale);
  } else if (Sprite->Border != Border()) {
    painter.DrawSliced(*Sprite, area, paint, scale);
  } else {
    painter.Draw(*Sprite, area, paint);
  }
}

// ---------------------------------------------------------------- RawImage

void RawImage::Describe(TypeBuilder<RawImage>& type) {
  type.Base<Graphic>().Field("picture", &RawImage::Picture).Field("part", &RawImage::Part);
}

void RawImage::OnPaint(Painter& painter) {
  if (Color.A <= 0) return;
  const Paint paint = PaintWith(Color);
  if (Picture) {
    painter.Draw(*Picture, RectTransform().Rect(), Part, paint);
  } else {
    painter.Draw(RectTransform().Rect(), paint);
  }
}

}  // namespace Engine
