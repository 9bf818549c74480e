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
  bool IsAdditive = false;  // adds light instead of covering
};

enum class FillMethod { None, Horizontal, Vertical, Radial90, Radial180, Radial360 };
void Describe(EnumBuilder<FillMethod>& values);

/// How much of a picture shows, and from where it fills.
struct Fill {
  FillMethod Method = FillMethod::None;
  float Amount = 1;
  /// Where it begins, by number: left, right (Horizontal); bottom, top (Vertical); bottom left, top left, top right,
  /// bottom right (Radial90); bottom, left, top, right (Radial180); bottom, right, top, left (Radial360).
  int Origin = 0;
  bool IsClockwise = true;
};

/// A rounded rectangle, drawn sharp at any size. With softness it is a shadow or a glow.
struct Shape {
  float Radius = 0;    // of its corners; as much as fits
  float Border = 0;    // above 0: only a frame this wide
  float Softness = 0;  // the edge fades over this length, half of it inside
};

struct LinePoint {
  Vec2 Position;
  float Width = 1;
  Engine::Color Color;
};

class Brush;  // the renderer's side

/// Takes what a frame shows, from the back to the front.
///
///   void Badge::OnPaint(Painter& painter) {
///     painter.SetPlace(toPixels * Transform().WorldMatrix());
///     painter.Draw({0, 0, 80, 80}, Shape{.Radius = 40}, {Color{1, 0.3f, 0.3f}});
///     painter.Draw(_text, {});
///   }
///
/// Everything is given in the units of a place of its own: SetPlace says how these become pixels of the view, which
/// count from its bottom left, y upwards. What stands still is brought to whole pixels and drawn as sharp as can be;
/// what moves glides between them. Pictures, sprites and texts are read in the call and need not outlive it.
class Painter {
 public:
  explicit Painter(Brush& brush);

  /// What follows is drawn through this.
  void SetPlace(const Matrix& place);
  const Matrix& Place() const;
  /// Whose picture follows. An owner that is at another place than in the last frame glides; one without moves in steps
  /// of whole pixels.
  void SetOwner(const void* owner);
  /// Multiplies the opacity of what follows, as a group's does.
  void SetAlpha(float alpha);
  float Alpha() const;

  /// A plain, or rounded, area.
  void Draw(const Rect& area, const Paint& paint) { Draw(area, Shape{}, paint); }
  void Draw(const Rect& area, const Shape& shape, const Paint& paint, const Fill& fill = {});

  /// A sprite, stretched to an area.
  void Draw(const Sprite& sprite, const Rect& area, const Paint& paint = {}, const Fill& fill = {});
  /// A sprite whose border keeps its width: `scale` times as many units as it has pixels.
  void DrawSliced(const Sprite& sprite, const Rect& area, const Paint& paint = {}, float scale = 1,
                  bool fillsCenter = true);
  /// A sprite side by side with itself, each `scale` times as many units wide as it has pixels.
  void DrawTiled(const Sprite& sprite, const Rect& area, const Paint& paint = {}, float scale = 1);
  /// A part of a picture, in shares of its size. Beyond 0 to 1 the picture repeats.
  void Draw(const Picture& picture, const Rect& area, const Rect& part = {0, 0, 1, 1}, const Paint& paint = {});
  /// A particle: a sprite turned about its centre.
  void Draw(const Sprite& sprite, Vec2 center, Vec2 size, float degrees, const Paint& paint);
  /// A soft round one.
  void DrawDot(Vec2 center, float size, const Paint& paint);

  void Draw(const TextLayout& text, const TextLook& look);
  /// A line through points, each with a width and a colour; ends and bends are round.
  void DrawLine(std::span<const LinePoint> points);

  /// Only what lies inside is drawn until PopMask.
  void PushClip(const Rect& area);
  /// What is drawn between BeginMask and UseMask does not show: its opacity lets through what follows, until PopMask.
  ///   painter.BeginMask(); painter.Draw(area, Shape{.Radius = 30}, {}); painter.UseMask();  ...  painter.PopMask();
  void BeginMask();
  void UseMask();
  void PopMask();

 private:
  Brush& _brush;
};

}  // namespace Engine
