/*
 * Paints patches into the part of a view that one cell covers, in software and row by row. Draw()
 * narrows each row to the pixels a patch reaches and hands that run to DrawRow(), which builds
 * premultiplied colours in _line, tints, shades and masks them there, then blends them into the
 * view. A patch's mask is painted on first use by the same Draw(), into _layer, and kept in
 * _coverage. As _mask remembers its index but not the cell, Begin() has to come before another
 * cell or frame.
 */
#include "engine/draw/raster.h"

#include <cmath>
#include <cstring>

namespace Engine {

namespace {

/// Every channel times a share of 256.
std::uint32_t Scaled(std::uint32_t color, std::uint32_t share) {
  // Two channels are multiplied at once, with eight free bits above each, so a share may be at
  // most 256: 255 * 256 still fits into 16 bits. A share of 256 gives the colour back unchanged.
  const std::uint32_t low = ((color & 0x00FF00FF) * share >> 8) & 0x00FF00FF;
  const std::uint32_t high = ((color >> 8) & 0x00FF00FF) * share & 0xFF00FF00;
  return low | high;
}

// Both colours are premultiplied, so the upper one is added as it is and only the lower one is
// weakened. As Scaled() counts to 256, left + (left >> 7) turns 255 into 256, and a fully
// transparent colour leaves the lower one exactly as it was.
std::uint32_t Over(std::uint32_t color, std::uint32_t under) {
  const std::uint32_t left = 255 - (color >> 24);
  return color + Scaled(under, left + (left >> 7));
}

std::uint32_t Multiplied(std::uint32_t color, std::uint32_t tint) {
  std::uint32_t result = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    // Divides by 255 with rounding: 255 * 255 + 128 is 65153, plus its upper part 254 is 65407,
    // and shifted by 8 that is 255, so white stays white.
    const std::uint32_t product = ((color >> shift) & 255) * ((tint >> shift) & 255) + 128;
    result |= (product + (product >> 8)) >> 8 << shift;
  }
  return result;
}

std::uint32_t Packed(const Light& color) {
  const auto part = [](float value) { return static_cast<std::uint32_t>(std::clamp(value, 0.0f, 1.0f) * 255 + 0.5f); };
  return part(color.A) << 24 | part(color.R) << 16 | part(color.G) << 8 | part(color.B);
}

Light Mix(const Light& from, const Light& to, float share) {
  return {from.R + (to.R - from.R) * share, from.G + (to.G - from.G) * share, from.B + (to.B - from.B) * share,
          from.A + (to.A - from.A) * share};
}

/// Narrows a row to where a ramp lies from low up to high. Neighbours that share an edge share every pixel out.
void Narrow(const Ramp& ramp, float low, float high, int y, int& left, int& right) {
  const float start = ramp.Start + ramp.Down * static_cast<float>(y);
  if (std::abs(ramp.Right) < 1e-7f) {
    if (start < low || start >= high) right = left;
    return;
  }
  const float first = std::clamp((low - start) / ramp.Right, -1e6f, 1e6f),
              last = std::clamp((high - start) / ramp.Right, -1e6f, 1e6f);
  if (ramp.Right > 0) {
    // With start 0.05 and a slope of 0.1, the range 0 to 0.5 gives -0.5 and 4.5, thus pixels 0 to
    // 4; the range 0.5 to 1 then begins at pixel 5.
    left = std::max(left, static_cast<int>(std::ceil(first)));
    right = std::min(right, static_cast<int>(std::ceil(last)));
  } else {
    left = std::max(left, static_cast<int>(std::floor(last)) + 1);
    right = std::min(right, static_cast<int>(std::floor(first)) + 1);
  }
}

/// How much of a pixel lies between 0 and 1 of a ramp that is so many pixels long.
float Between(float place, float length, bool hasStart, bool hasEnd) {
  // place * length is the distance in pixels from the start edge to the pixel's centre. For a
  // strip only 0.4 pixels long with place at 0.5, both sides give 0.7, and the sum minus 1 is 0.4,
  // the share it really fills.
  const float start = hasStart ? std::clamp(place * length + 0.5f, 0.0f, 1.0f) : 1;
  const float end = hasEnd ? std::clamp((1 - place) * length + 0.5f, 0.0f, 1.0f) : 1;
  return std::max(start + end - 1, 0.0f);
}

std::uint32_t Texel(const Bitmap& source, int x, int y) {
  const std::size_t at =
      static_cast<std::size_t>(y) * static_cast<std::size_t>(source.Width) + static_cast<std::size_t>(x);
  // Coverage is spread to all four channels, which makes it premultiplied white that Tint() can
  // colour.
  return source.Colors.empty() ? source.Coverage[at] * 0x01010101u : source.Colors[at];
}

int Wrapped(int at, int low, int high) {
  const int size = high - low;
  at = (at - low) % size;
  return low + (at < 0 ? at + size : at);
}

void Fetch(const Patch& patch, int y, int left, int count, std::uint32_t* line) {
  const Bitmap& source = *patch.Source;
  const PixelBox& texels = patch.Texels;
  for (int i = 0; i < count; ++i) {
    const float u = patch.U.At(left + i, y), v = patch.V.At(left + i, y);
    // Fixed point with 8 bits of fraction, where a whole number is the centre of a texel. A u of
    // -0.25 becomes -64, so x0 is -1 and shareX 192: three quarters come from texel 0.
    const int fixedU = static_cast<int>(std::floor(u * 256 + 0.5f)),
              fixedV = static_cast<int>(std::floor(v * 256 + 0.5f));
    int x0 = fixedU >> 8, y0 = fixedV >> 8, x1 = x0 + 1, y1 = y0 + 1;
    if (patch.Repeats) {
      x0 = Wrapped(x0, texels.Left, texels.Right), x1 = Wrapped(x1, texels.Left, texels.Right);
      y0 = Wrapped(y0, texels.Top, texels.Bottom), y1 = Wrapped(y1, texels.Top, texels.Bottom);
    } else {
      x0 = std::clamp(x0, texels.Left, texels.Right - 1), x1 = std::clamp(x1, texels.Left, texels.Right - 1);
      y0 = std::clamp(y0, texels.Top, texels.Bottom - 1), y1 = std::clamp(y1, texels.Top, texels.Bottom - 1);
    }
    const auto shareX = static_cast<std::uint32_t>(fixedU & 255), shareY = static_cast<std::uint32_t>(fixedV & 255);
    const std::uint32_t top = Scaled(Texel(source, x0, y0), 256 - shareX) + Scaled(Texel(source, x1, y0), shareX);
    const std::uint32_t bottom = Scaled(Texel(source, x0, y1), 256 - shareX) + Scaled(Texel(source, x1, y1), shareX);
    line[i] = Scaled(top, 256 - shareY) + Scaled(bottom, shareY);
  }
}

void Tint(const Patch& patch, int y, int left, int count, std::uint32_t* line) {
  if (patch.IsPlain) {
    const std::uint32_t tint = Packed(patch.Colors[0]);
    if (tint == 0xFFFFFFFF) return;
    for (int i = 0; i < count; ++i) line[i] = Multiplied(line[i], tint);
    return;
  }
  for (int i = 0; i < count; ++i) {
    const float s = std::clamp(patch.S.At(left + i, y), 0.0f, 1.0f),
                t = std::clamp(patch.T.At(left + i, y), 0.0f, 1.0f);
    const Light color = Mix(Mix(patch.Colors[0], patch.Colors[1], s), Mix(patch.Colors[2], patch.Colors[3], s), t);
    line[i] = Multiplied(line[i], Packed(color));
  }
}

void Alter(const Patch& patch, int count, std::uint32_t* line) {
  for (int i = 0; i < count; ++i) {
    const std::uint32_t alpha = line[i] >> 24;
    std::uint32_t red = (line[i] >> 16) & 255, green = (line[i] >> 8) & 255, blue = line[i] & 255;
    if (patch.IsGrey) red = green = blue = (red * 77 + green * 151 + blue * 28) >> 8;
    if (patch.Overbright != 1) {
      const auto factor = static_cast<std::uint32_t>(std::clamp(patch.Overbright, 0.0f, 64.0f) * 256);
      // A premultiplied channel must not exceed alpha: with alpha 200 and a factor of 2, red 150
      // stops at 200.
      red = std::min(red * factor >> 8, alpha), green = std::min(green * factor >> 8, alpha),
      blue = std::min(blue * factor >> 8, alpha);
    }
    line[i] = alpha << 24 | red << 16 | green << 8 | blue;
  }
}

void Shade(const Patch& patch, int y, int left, int count, std::uint32_t* line) {
  for (int i = 0; i < count; ++i) {
    float coverage = 1;
    if (patch.IsSmooth) {
      // Only sides at 0 and 1 are softened. An inner side borders on another piece, and Narrow()
      // has already shared out its pixels; softening it would show a seam.
      coverage = Between(patch.S.At(left + i, y), patch.Width, patch.Left == 0, patch.Right == 1) *
                 Between(patch.T.At(left + i, y), patch.Height, patch.Top == 0, patch.Bottom == 1);
    }
    if (patch.Cuts != Patch::Cut::None) {
      const float a = std::clamp(patch.CutA.At(left + i, y) + 0.5f, 0.0f, 1.0f),
                  b = std::clamp(patch.CutB.At(left + i, y) + 0.5f, 0.0f, 1.0f);
      coverage *= patch.Cuts == Patch::Cut::Both ? std::min(a, b) : std::max(a, b);
    }
    if (coverage < 1) line[i] = Scaled(line[i], static_cast<std::uint32_t>(coverage * 256));
  }
}

// Treats neighbouring points as a stroke with round ends and lets the strongest stroke win at a
// pixel. Adding strokes up instead would make the joints of a translucent line show.
void FetchLine(const Picturing& picture, const Patch& patch, int y, int left, int count, std::uint32_t* line) {
  for (int i = 0; i < count; ++i) {
    const Vec2 at{static_cast<float>(left + i) + 0.5f, static_cast<float>(y) + 0.5f};
    float best = 0;
    Light color;
    for (int point = patch.FirstPoint; point + 1 < patch.FirstPoint + patch.PointCount; ++point) {
      const PatchPoint &from = picture.Points[static_cast<std::size_t>(point)],
                       &to = picture.Points[static_cast<std::size_t>(point) + 1];
      const Vec2 way = to.Position - from.Position;
      const float length = Dot(way, way);
      const float share = length > 0 ? std::clamp(Dot(at - from.Position, way) / length, 0.0f, 1.0f) : 0;
      const float radius = from.Radius + (to.Radius - from.Radius) * share;
      // A line thinner than a pixel gets fainter instead: a radius of 0.25 limits the coverage to
      // 0.5.
      const float coverage =
          std::min(radius + 0.5f - Distance(at, from.Position + way * share), std::min(1.0f, radius * 2));
      if (coverage > best) {
        best = coverage;
        color = Mix(from.Color, to.Color, share);
      }
    }
    line[i] = best > 0 ? Scaled(Packed(color), static_cast<std::uint32_t>(best * 256)) : 0;
  }
}

}  // namespace

void Raster::Draw(const Picturing& picture, const Patch& patch, const PixelBox& cell, std::uint32_t* pixels,
                  int stride) {
  const PixelBox box = patch.Bounds.Intersect(cell);
  if (box.IsEmpty()) return;
  // Has to come before the rows, because a mask is painted through the same _line.
  if (patch.Mask >= 0 && patch.Mask != _mask) PrepareMask(picture, patch.Mask, cell);
  for (int y = box.Top; y < box.Bottom; ++y) {
    int left = box.Left, right = box.Right;
    if (patch.What == Patch::Kind::Area) {
      // Outer sides of a smooth patch reach half a pixel further, so that partly covered pixels
      // are visited too; Shade() then weakens them.
      const float marginS = patch.IsSmooth ? 0.5f / patch.Width : 0, marginT = patch.IsSmooth ? 0.5f / patch.Height : 0;
      Narrow(patch.S, patch.Left == 0 ? -marginS : patch.Left, patch.Right == 1 ? 1 + marginS : patch.Right, y, left,
             right);
      Narrow(patch.T, patch.Top == 0 ? -marginT : patch.Top, patch.Bottom == 1 ? 1 + marginT : patch.Bottom, y, left,
             right);
      if (patch.IsTriangle)
        Narrow({patch.S.Start + patch.T.Start, patch.S.Right + patch.T.Right, patch.S.Down + patch.T.Down}, -1, 1, y,
               left, right);
    }
    if (left >= right) continue;
    // _coverage holds one cell but pixels the whole view, so they are indexed from different
    // origins. A cell must not be larger than CellWidth by CellHeight.
    const std::uint8_t* mask = patch.Mask < 0 ? nullptr : _coverage + (y - cell.Top) * CellWidth + (left - cell.Left);
    DrawRow(picture, patch, y, left, right, pixels + static_cast<std::ptrdiff_t>(y) * stride + left, mask);
  }
}

void Raster::DrawRow(const Picturing& picture, const Patch& patch, int y, int left, int right, std::uint32_t* row,
                     const std::uint8_t* mask) {
  const int count = right - left;
  if (patch.What == Patch::Kind::Line) {
    FetchLine(picture, patch, y, left, count, _line);
  } else {
    if (patch.Source) {
      Fetch(patch, y, left, count, _line);
    } else {
      std::fill_n(_line, count, 0xFFFFFFFF);
    }
    Tint(patch, y, left, count, _line);
  }
  if (patch.IsGrey || patch.Overbright != 1) Alter(patch, count, _line);
  if (patch.IsSmooth || patch.Cuts != Patch::Cut::None) Shade(patch, y, left, count, _line);
  if (mask) {
    for (int i = 0; i < count; ++i) _line[i] = Scaled(_line[i], mask[i] + (mask[i] >> 7));
  }
  if (patch.IsAdditive) {
    for (int i = 0; i < count; ++i) {
      // The view keeps its own alpha, and the sums stop at 255 so that they do not carry into the
      // next channel.
      std::uint32_t sum = row[i] & 0xFF000000;
      for (int shift = 0; shift < 24; shift += 8)
        sum |= std::min(((row[i] >> shift) & 255) + ((_line[i] >> shift) & 255), 255u) << shift;
      row[i] = sum;
    }
  } else {
    for (int i = 0; i < count; ++i) row[i] = Over(_line[i], row[i]);
  }
}

void Raster::PrepareMask(const Picturing& picture, int mask, const PixelBox& cell) {
  const PatchMask& wanted = picture.Masks[static_cast<std::size_t>(mask)];
  const bool isNested = wanted.Parent >= 0;
  // The parent's coverage must be in place before it is multiplied below. That overwrites it, so a
  // later patch that uses the parent itself has it painted again.
  if (isNested && wanted.Parent != _mask) PrepareMask(picture, wanted.Parent, cell);
  std::fill(std::begin(_layer), std::end(_layer), 0u);
  // A view in which the cell's first pixel is the first one of the layer
  std::uint32_t* origin = _layer - (static_cast<std::ptrdiff_t>(cell.Top) * CellWidth + cell.Left);
  for (int i = 0; i < wanted.PatchCount; ++i) {
    Draw(picture, picture.MaskPatches[static_cast<std::size_t>(wanted.FirstPatch + i)], cell, origin, CellWidth);
  }
  for (int i = 0; i < CellWidth * CellHeight; ++i) {
    const std::uint32_t coverage = _layer[i] >> 24;
    _coverage[i] = static_cast<std::uint8_t>(isNested ? coverage * _coverage[i] / 255 : coverage);
  }
  _mask = mask;
}

}  // namespace Engine
