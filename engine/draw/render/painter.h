#pragma once

#include <cstdint>
#include <span>

#include "engine/draw/gradient.h"
#include "engine/draw/sprite.h"
#include "engine/draw/text_layout.h"

namespace Engine {

/// How something is coloured.
struct Paint {
  Gradient Color;
  float Overbright = 1;  // multiplies the colours beyond white
  bool IsGrey = false;
  bool IsAdditive = false;  // additive blending
};

enum class FillMethod { None, Horizontal, Vertical, Radial90, Radial180, Radial360 };
void Describe(EnumBuilder<FillMethod>& values);

/// How much of a picture shows, and where the fill starts.
struct Fill {
  FillMethod Method = FillMethod::None;
  float Amount = 1;
  /// Index of the start: left, right (Horizontal); bottom, top (Vertical); bottom left, top left, top right, bottom
  /// right (Radial90); bottom, left, top, right (Radial180); bottom, right, top, left (Radial360).
  int Origin = 0;
  bool IsClockwise = true;
};

/// A rounded rectangle, drawn sharp at any size. With softness it is a shadow or a glow.
struct Shape {
  float Radius = 0;    // corner radius, clamped to fit
  float Border = 0;    // if positive, draws only an outline this wide
  float Softness = 0;  // the edge fades over this length, half of it inside
};

struct LinePoint {
  Vec2 Position;
  float Width = 1;
  Engine::Color Color;
};

class Brush;  // the renderer's side

/// Records a frame's draw calls, back to front.
///
///   void Badge::OnPaint(Painter& painter) {
///     painter.SetPlace(toPixels * Transform().WorldMatrix());
///     painter.Draw({0, 0, 80, 80}, Shape{.Radius = 40}, {Color{1, 0.3f, 0.3f}});
///     painter.Draw(_text, {});
///   }
///
/// Coordinates are local: SetPlace sets the transform to view pixels (origin bottom left, y upwards). Static content
/// snaps to whole pixels for sharpness; moving content is drawn at subpixel positions. Pictures, sprites and texts need
/// not outlive the call.
class Painter {
 public:
  explicit Painter(Brush& brush);

  /// Sets the transform for the following calls.
  void SetPlace(const Matrix& place);
  const Matrix& Place() const;
  /// Identifies what is drawn next. An owner that has moved since the last frame is drawn at subpixel positions;
  /// content without an owner snaps to whole pixels.
  void SetOwner(const void* owner);
  /// Multiplies the opacity of what follows, as a group's does.
  void SetAlpha(float alpha);

  // An area of negative size draws nothing.

  /// A plain, or rounded, area.
  void Draw(const Rect& area, const Paint& paint) { Draw(area, Shape{}, paint); }
  void Draw(const Rect& area, const Shape& shape, const Paint& paint, const Fill& fill = {});

  /// A sprite, stretched to an area.
  void Draw(const Sprite& sprite, const Rect& area, const Paint& paint = {}, const Fill& fill = {});
  /// A nine-slice sprite; its border is drawn at `scale` units per pixel.
  void DrawSliced(const Sprite& sprite, const Rect& area, const Paint& paint = {}, float scale = 1,
                  bool fillsCenter = true);
  /// A tiled sprite, at `scale` units per pixel.
  void DrawTiled(const Sprite& sprite, const Rect& area, const Paint& paint = {}, float scale = 1);
  /// Part of a picture, in fractions of its size. Outside 0 to 1 the picture repeats.
  void Draw(const Picture& picture, const Rect& area, const Rect& part = {0, 0, 1, 1}, const Paint& paint = {});
  /// A particle: a sprite rotated about its centre.
  void Draw(const Sprite& sprite, Vec2 center, Vec2 size, float degrees, const Paint& paint);
  /// A soft round particle.
  void DrawDot(Vec2 center, float size, const Paint& paint);

  void Draw(const TextLayout& text, const TextLook& look);
  /// A line through points, each with a width and a colour; ends and bends are round.
  void DrawLine(std::span<const LinePoint> points);

  /// Clips drawing to the area until PopMask.
  void PushClip(const Rect& area);
  /// What is drawn between BeginMask and UseMask is invisible: its alpha masks what follows, until PopMask.
  ///   painter.BeginMask(); painter.Draw(area, Shape{.Radius = 30}, {}); painter.UseMask();  ...  painter.PopMask();
  void BeginMask();
  void UseMask();
  void PopMask();

 private:
  Brush& _brush;
};

}  // namespace Engine
