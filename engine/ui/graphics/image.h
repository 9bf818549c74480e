#pragma once

#include <memory>
#include <optional>

#include "engine/draw/render/painter.h"
#include "engine/ui/canvas/graphic.h"

namespace Engine {

/// A sprite that fills the rectangle or, without a sprite, a plain area with optional round corners.
///
///   "Image": { "sprite": "icons/coin", "keepsProportions": true }
///   "Image": { "color": "#3A7BD5", "bottomColor": "#2456A0", "radius": 32 }
///
/// A sprite with a border keeps the border's width and stretches the rest.
class Image : public Graphic {
 public:
  static void Describe(TypeBuilder<Image>& type);

  std::shared_ptr<Engine::Sprite> Sprite;
  /// Fit the sprite inside the rectangle at its own aspect ratio.
  bool KeepsProportions = false;
  /// Tile instead of stretching.
  bool IsTiled = false;
  /// Larger values make the border, or the tiles, smaller.
  float PixelsPerUnitMultiplier = 1;
  /// How much of it shows, as in a progress bar: "fill": "Radial360", "fillAmount": 0.3
  Engine::Fill Fill;
  void SetFillAmount(float amount) { Fill.Amount = amount; }

  // For plain areas
  float Radius = 0;
  float Frame = 0;                           // if positive, draws only an outline this wide
  float Softness = 0;                        // the edge fades over this length: a shadow, a glow
  std::optional<Engine::Color> BottomColor;  // for a vertical gradient

  void OnPaint(Painter& painter) override;
};

/// A picture, or any part of one; beyond its edges it repeats.
///
///   "RawImage": { "picture": "pattern", "part": [0, 0, 4, 4] }
class RawImage : public Graphic {
 public:
  static void Describe(TypeBuilder<RawImage>& type);

  std::shared_ptr<Engine::Picture> Picture;
  /// In fractions of the picture's size.
  Rect Part{0, 0, 1, 1};

  void OnPaint(Painter& painter) override;
};

}  // namespace Engine
