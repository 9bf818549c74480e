/*
 * Draws a sprite around its object's origin, optionally mirrored and tinted with a colour.
 */
#include "engine/ui/graphics/sprite_renderer.h"

#include "engine/draw/render/painter.h"

namespace Engine {

void SpriteRenderer::Describe(TypeBuilder<SpriteRenderer>& type) {
  type.Base<Renderer>()
      .Field("sprite", &SpriteRenderer::Sprite)
      .Field("color", &SpriteRenderer::Color)
      .Field("flipX", &SpriteRenderer::FlipsX)
      .Field("flipY", &SpriteRenderer::FlipsY);
}

void SpriteRenderer::OnPaint(Painter& painter) {
  if (!Sprite || Color.A <= 0) return;
  if (FlipsX || FlipsY) {
    // Scaling about the origin, where the pivot lies, mirrors the sprite in place.
    painter.SetPlace(painter.Place() * Matrix::Of({}, {}, {FlipsX ? -1.0f : 1.0f, FlipsY ? -1.0f : 1.0f, 1}));
  }
  // 200x100 pixels at 100 per unit with pivot (0.5, 0.5) give size (2, 1) and low (-1, -0.5).
  const Vec2 size = Sprite->Size() / Sprite->PixelsPerUnit, low = -size * Sprite->Pivot;
  painter.Draw(*Sprite, {low.X, low.Y, size.X, size.Y}, {Color});
}

}  // namespace Engine
