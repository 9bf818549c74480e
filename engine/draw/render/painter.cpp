/*
 * Turns drawing calls for shapes, sprites, pictures, text and lines into patches. Most calls map
 * their area to a quad in view pixels, let the brush prepare a patch and possibly reject it, then
 * choose a bitmap and how it is laid over the quad. Place, owner and alpha are kept in the brush
 * and hold for later calls until set again. Shapes use small coverage bitmaps that are stretched
 * or sliced, so their size depends on the corners more than on the area.
 */
#include "engine/draw/render/painter.h"

#include <cmath>
#include <numbers>

#include "engine/draw/render/brush.h"
#include "engine/object/type.h"

namespace Engine {

namespace {

constexpr float kLargestEdge = 1024;  // a wider border or blur, in pixels, is a mistake and would take all memory

/// Cuts a patch down to the filled part; false if nothing is left.
bool Cut(const Fill& fill, Patch& patch) {
  const float amount = std::clamp(fill.Amount, 0.0f, 1.0f);
  if (fill.Method == FillMethod::None || amount >= 1) return true;
  if (amount <= 0) return false;
  // Origin 0 fills from the left, any other from the right: an amount of 0.3 keeps 0 to 0.3 or 0.7
  // to 1 of the width.
  if (fill.Method == FillMethod::Horizontal) {
    (fill.Origin == 0 ? patch.Right : patch.Left) = fill.Origin == 0 ? amount : 1 - amount;
    return true;
  }
  // T runs downwards, so filling from the bottom (Origin 0) moves the top edge: an amount of 0.3
  // keeps 0.7 to 1.
  if (fill.Method == FillMethod::Vertical) {
    (fill.Origin == 0 ? patch.Top : patch.Bottom) = fill.Origin == 0 ? 1 - amount : amount;
    return true;
  }
  // A radial fill's centre, the stretch that makes all sides equally far from it, and its start angle in degrees
  // clockwise from the top
  struct Dial {
    Vec2 Center, Stretch;
    float Start;
  };
  static constexpr Dial kQuarters[] = {
      {{0, 1}, {1, 1}, 0}, {{0, 0}, {1, 1}, 90}, {{1, 0}, {1, 1}, 180}, {{1, 1}, {1, 1}, 270}};
  // From the middle of the bottom edge, the sides are 0.5 away and the top 1, so a stretch of 2
  // across evens them out.
  static constexpr Dial kHalves[] = {
      {{0.5f, 1}, {2, 1}, 270}, {{0, 0.5f}, {1, 2}, 0}, {{0.5f, 0}, {2, 1}, 90}, {{1, 0.5f}, {1, 2}, 180}};
  static constexpr Dial kWholes[] = {
      {{0.5f, 0.5f}, {1, 1}, 180}, {{0.5f, 0.5f}, {1, 1}, 90}, {{0.5f, 0.5f}, {1, 1}, 0}, {{0.5f, 0.5f}, {1, 1}, 270}};
  // Each table has four entries.
  const int origin = std::clamp(fill.Origin, 0, 3);
  const float full = fill.Method == FillMethod::Radial90    ? 90.0f
                     : fill.Method == FillMethod::Radial180 ? 180.0f
                                                            : 360.0f;
  const Dial& dial = (fill.Method == FillMethod::Radial90    ? kQuarters
                      : fill.Method == FillMethod::Radial180 ? kHalves
                                                             : kWholes)[origin];
  // A counterclockwise fill keeps the end of the sweep instead of its start. For a full circle
  // starting at 0 with an amount of 0.25, clockwise covers 0 to 90 degrees and counterclockwise
  // 270 to 360.
  const float from = dial.Start + (fill.IsClockwise ? 0 : full * (1 - amount)), to = from + full * amount;
  // Signed distance in pixels from a ray at that angle; positive on its clockwise side
  const auto side = [&](float degrees, float sign) {
    const float radians = degrees * std::numbers::pi_v<float> / 180;
    const Ramp ramp = (patch.T + -dial.Center.Y) * (std::sin(radians) * dial.Stretch.Y * sign) +
                      (patch.S + -dial.Center.X) * (std::cos(radians) * dial.Stretch.X * sign);
    // Dividing by the slope per pixel turns the ramp into a distance; the lower limit avoids
    // dividing by zero.
    return ramp * (1 / std::max(std::hypot(ramp.Right, ramp.Down), 1e-9f));
  };
  patch.CutA = side(from, 1);
  // The sign is flipped, so that the filled side is positive for both edges.
  patch.CutB = side(to, -1);
  // Up to 180 degrees, the filled wedge is where both half-planes overlap. Beyond that it is their
  // union: at 270 degrees, just the 90 degree gap is outside both.
  patch.Cuts = full * amount <= 180 ? Patch::Cut::Both : Patch::Cut::Either;
  return true;
}

/// Snaps a stretch factor near 1 to exactly 1, to keep the picture sharp.
float AsItIs(float stretch) {
  return std::abs(stretch - 1) < 0.03f ? 1 : stretch;
}

}  // namespace

void Describe(EnumBuilder<FillMethod>& values) {
  using enum FillMethod;
  values.Values<None, Horizontal, Vertical, Radial90, Radial180, Radial360>();
}

Painter::Painter(Brush& brush) : _brush(brush) {}

void Painter::SetPlace(const Matrix& place) {
  _brush.Place = place;
}
const Matrix& Painter::Place() const {
  return _brush.Place;
}
void Painter::SetOwner(const void* owner) {
  _brush.SetOwner(owner);
}
void Painter::SetAlpha(float alpha) {
  _brush.Alpha = alpha;
}

void Painter::Draw(const Rect& area, const Shape& shape, const Paint& paint, const Fill& fill) {
  if (area.Width < 0 || area.Height < 0) return;  // its softness would enlarge it
  // All these lengths are in local units, so the limit in pixels is divided by the scale. Half the
  // softness lies outside the edge, hence the larger quad: an area of 100 by 40 with a softness of
  // 10 becomes 110 by 50.
  const float scale = _brush.Scale(), most = kLargestEdge / scale, inner = std::min(area.Width, area.Height) / 2,
              radius = std::clamp(shape.Radius, 0.0f, inner),
              border = shape.Border < inner ? std::min(shape.Border, most) : 0,  // a wider one leaves no hole
      reach = std::clamp(shape.Softness, 0.0f, most) / 2;
  const Quad quad =
      _brush.SteadyQuadOf({area.X - reach, area.Y - reach, area.Width + 2 * reach, area.Height + 2 * reach});
  Patch patch;
  if (!_brush.Prepare(quad, paint, patch) || !Cut(fill, patch)) return;
  // A plain rectangle needs no coverage bitmap.
  if (radius <= 0 && border <= 0 && reach <= 0) return _brush.Add(quad, patch);
  const float round = std::max(radius, border) + 2 * reach;
  // The scale to rasterise at, held down so that a corner stays within about 2 * kLargestEdge
  // pixels; the stretch makes up the difference.
  const float made = _brush.SizeFor(std::min(scale, 2 * kLargestEdge / round), 1.0f / 1024);
  const float stretch = AsItIs(scale / made);
  const int corner = static_cast<int>(std::ceil(round * made)) + 1;
  const auto side = [&](float length) {
    // Two corners and one pixel between them are enough, as the slices stretch the middle. The
    // 0.01 keeps a rounding error from adding a pixel: 40.004 gives 40, not 41.
    return std::clamp(static_cast<int>(std::ceil(length / stretch - 0.01f)), 2, 2 * corner + 1);
  };
  const int width = side(patch.Width), height = side(patch.Height);
  const Bitmap& pixels = _brush.ShapeOf(width, height, radius * made, border * made, 2 * reach * made);
  if (width <= 2 * corner && height <= 2 * corner) return _brush.AddWhole(quad, patch, pixels);
  const auto half = [](int length) { return static_cast<float>(length / 2); };
  // Exactly one row and one column remain between the slices, for odd and even sizes alike: a
  // width of 21 splits into 10, 1 and 10, a width of 20 into 10, 1 and 9.
  const Border slices{half(width), half(height - 1), half(width - 1), half(height)};
  _brush.AddSliced(quad, patch, pixels, slices, {stretch, stretch}, border <= 0, true);
}

void Painter::Draw(const Sprite& sprite, const Rect& area, const Paint& paint, const Fill& fill) {
  if (!sprite.Picture) return;
  const Quad quad = _brush.SteadyQuadOf(area);
  Patch patch;
  if (_brush.Prepare(quad, paint, patch) && Cut(fill, patch)) _brush.AddSprite(quad, patch, sprite);
}

void Painter::DrawSliced(const Sprite& sprite, const Rect& area, const Paint& paint, float scale, bool fillsCenter) {
  if (!sprite.Picture) return;
  const Quad quad = _brush.SteadyQuadOf(area);
  Patch patch;
  if (!_brush.Prepare(quad, paint, patch)) return;
  const float factor = scale * _brush.Scale();  // view pixels per picture pixel
  const Bitmap& pixels = _brush.PixelsOf(sprite, sprite.Size().X * factor, sprite.Size().Y * factor);
  // The bitmap may differ in size from the sprite, so borders are converted to its pixels and
  // rounded to cut between them. If a sprite 100 wide is drawn at a factor of 0.5 from a bitmap
  // 100 wide, the stretch is 0.5; from one 50 wide, it is 1.
  const Vec2 texels = Vec2{static_cast<float>(pixels.Width), static_cast<float>(pixels.Height)} / sprite.Size();
  const Border border{std::round(sprite.Border.Left * texels.X), std::round(sprite.Border.Bottom * texels.Y),
                      std::round(sprite.Border.Right * texels.X), std::round(sprite.Border.Top * texels.Y)};
  _brush.AddSliced(quad, patch, pixels, border, {AsItIs(factor / texels.X), AsItIs(factor / texels.Y)}, fillsCenter,
                   false);
}

void Painter::DrawTiled(const Sprite& sprite, const Rect& area, const Paint& paint, float scale) {
  if (!sprite.Picture) return;
  const Quad quad = _brush.SteadyQuadOf(area);
  Patch patch;
  if (!_brush.Prepare(quad, paint, patch)) return;
  const Vec2 size = sprite.Size() * (scale * _brush.Scale());
  const Bitmap& pixels = _brush.PixelsOf(sprite, size.X, size.Y);
  const auto width = static_cast<float>(pixels.Width), height = static_cast<float>(pixels.Height);
  patch.Source = &pixels;
  patch.Repeats = true;
  // Tiles are rounded to whole view pixels, so all come out alike: a quad 300 wide with tiles of
  // 49.6 gets 6 tiles of 50. The half pixel puts whole coordinates at pixel centres.
  patch.U = patch.S * (width * std::max(1.0f, std::round(quad.Width())) / std::max(1.0f, std::round(size.X))) + -0.5f;
  patch.V = (patch.T + -1) * (height * std::max(1.0f, std::round(quad.Height())) / std::max(1.0f, std::round(size.Y))) +
            -0.5f;  // tiles start at the bottom
  _brush.Add(quad, patch);
}

void Painter::Draw(const Picture& picture, const Rect& area, const Rect& part, const Paint& paint) {
  const Quad quad = _brush.SteadyQuadOf(area);
  Patch patch;
  // An empty part would lead to a division by zero below.
  if (part.Width == 0 || part.Height == 0 || !_brush.Prepare(quad, paint, patch)) return;
  if (part == Rect{0, 0, 1, 1})
    return _brush.AddPicture(quad, patch, picture, {0, 0, picture.Width(), picture.Height()});
  // The size asked for is the whole picture's: half a picture on a quad 100 wide needs it 200
  // wide.
  const Bitmap& pixels =
      _brush.PixelsOf(picture, quad.Width() / std::abs(part.Width), quad.Height() / std::abs(part.Height));
  const auto width = static_cast<float>(pixels.Width), height = static_cast<float>(pixels.Height);
  patch.Source = &pixels;
  // A part from 0.25 with a width of 0.5, in a bitmap 200 wide, runs from 49.5 to 149.5. A
  // negative width runs backwards and mirrors the picture.
  patch.U = patch.S * (part.Width * width) + (part.X * width - 0.5f);
  // The part's Y counts from the bottom, V from the top.
  patch.V = patch.T * (part.Height * height) + ((1 - part.Y - part.Height) * height - 0.5f);
  const auto isOutside = [](float from, float length) {
    return std::min(from, from + length) < -1e-4f || std::max(from, from + length) > 1 + 1e-4f;
  };
  // The tolerance keeps rounding errors at the picture's edge from switching on repetition.
  patch.Repeats = isOutside(part.X, part.Width) || isOutside(part.Y, part.Height);
  _brush.Add(quad, patch);
}

void Painter::Draw(const Sprite& sprite, Vec2 center, Vec2 size, float degrees, const Paint& paint) {
  const Matrix before = _brush.Place;
  _brush.Place = before * Matrix::Of(center, Rotation::FromAngles({0, 0, degrees}), {1, 1, 1});
  // QuadOf doesn't snap to whole pixels, so small movements stay smooth.
  const Quad quad = _brush.QuadOf({-size.X / 2, -size.Y / 2, size.X, size.Y});
  _brush.Place = before;
  Patch patch;
  if (sprite.Picture && _brush.Prepare(quad, paint, patch))
    _brush.AddWhole(quad, patch, _brush.PixelsOf(sprite, quad.Width(), quad.Height()));
}

void Painter::DrawDot(Vec2 center, float size, const Paint& paint) {
  const Quad quad = _brush.QuadOf({center.X - size / 2, center.Y - size / 2, size, size});
  Patch patch;
  if (!_brush.Prepare(quad, paint, patch)) return;
  // Powers of two from 8 to 512 let dots of all sizes share seven bitmaps. A width of 100 gives
  // 128, with a radius of 48 and a softness of 32: a circle 96 wide whose blur reaches 16 further,
  // just to the bitmap's edge.
  const int made = static_cast<int>(std::bit_ceil(static_cast<unsigned>(std::clamp(quad.Width(), 8.0f, 512.0f))));
  const auto length = static_cast<float>(made);
  _brush.AddWhole(quad, patch, _brush.ShapeOf(made, made, length * 3 / 8, 0, length / 4));
}

void Painter::Draw(const TextLayout& text, const TextLook& look) {
  const auto drawAll = [&](const Brush::LetterLook& letterLook, const Color& color) {
    for (const TextLayout::Letter& letter : text.Letters()) {
      if (letter.HasInk()) _brush.AddLetter(letter, letterLook, color);
    }
  };
  // Shadows, outlines and letters are separate passes, so no letter's outline covers its
  // neighbour. The shadow grows by the outline's width too, to match the outlined letter.
  if (look.ShadowColor.A > 0) {
    drawAll({look.ShadowGrowth + look.OutlineWidth, look.ShadowSoftness, look.ShadowOffset}, look.ShadowColor);
  }
  if (look.OutlineWidth > 0) drawAll({look.OutlineWidth}, look.OutlineColor);
  for (const TextLayout::Letter& letter : text.Letters()) {
    Gradient color = look.Color;
    if (letter.HasColor) {  // its own colour; the text's opacity holds for all
      color = letter.Color;
      color.TopLeft.A *= look.Color.TopLeft.A, color.TopRight.A *= look.Color.TopRight.A;
      color.BottomLeft.A *= look.Color.BottomLeft.A, color.BottomRight.A *= look.Color.BottomRight.A;
    }
    // An untinted picture keeps its colours and takes just the opacity, from the top left corner.
    if (letter.Picture) {
      Draw(*letter.Picture, letter.Cell, {letter.IsTinted ? color : Gradient(Color{1, 1, 1, color.TopLeft.A})});
    } else if (letter.HasInk()) {
      _brush.AddLetter(letter, {}, color);
    }
  }
}

void Painter::DrawLine(std::span<const LinePoint> points) {
  _brush.AddLine(points);
}

void Painter::PushClip(const Rect& area) {
  const Quad quad = _brush.QuadOf(area);
  // A box can clip straight areas; a rotated one is drawn as a mask. Both end with PopMask.
  if (quad.IsStraight || area.Width <= 0 || area.Height <= 0) return _brush.PushClip(quad);
  _brush.BeginMask();
  // The mask is drawn at full opacity, or the current alpha would also fade what is clipped.
  const float alpha = std::exchange(_brush.Alpha, 1.0f);
  Draw(area, {});
  _brush.Alpha = alpha;
  _brush.UseMask();
}

// What is drawn between BeginMask and UseMask forms the mask, which then applies until PopMask.
void Painter::BeginMask() {
  _brush.BeginMask();
}
void Painter::UseMask() {
  _brush.UseMask();
}
void Painter::PopMask() {
  _brush.PopMask();
}

}  // namespace Engine
