/*
 * Draws the patches of a recorded frame into one cell of the view, in premultiplied 32-bit pixels.
 * DrawCell takes them in order; Draw clips each to the cell, has its mask prepared and passes it
 * to DrawArea or DrawLine. DrawArea sends every visible row through a chain of steps: tint,
 * source, greyscale and overbright, edge coverage, mask, blending. The steps share the small
 * buffers of a Row. A mask is drawn by the same code into a layer of its own, whose alpha becomes
 * the coverage for the patches that follow.
 */
#include "engine/draw/render/raster.h"

#include <cmath>

namespace Engine {

namespace {

using Row = Raster::Row;
using Pixel = std::uint32_t;

/// Multiplies every channel by share / 255, rounded to the nearest.
inline Pixel Scaled(Pixel color, Pixel share) {
  // Handles two channels at once, each in 16 bits. Adding 128 and then the upper byte divides by
  // 255 without a division: 200 * 128 = 25600 becomes 25728, then 25828, and its upper byte is
  // 100. The largest sum is 65407, so no channel spills into the next.
  Pixel low = (color & 0x00FF00FF) * share + 0x00800080, high = ((color >> 8) & 0x00FF00FF) * share + 0x00800080;
  low = (low + ((low >> 8) & 0x00FF00FF)) >> 8 & 0x00FF00FF;
  high = (high + ((high >> 8) & 0x00FF00FF)) & 0xFF00FF00;
  return low | high;
}

// Multiplies channel by channel with the same rounding as Scaled; white leaves the other colour
// unchanged.
inline Pixel Product(Pixel left, Pixel right) {
  Pixel result = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    const Pixel part = ((left >> shift) & 255) * ((right >> shift) & 255) + 128;
    result |= (part + (part >> 8)) >> 8 << shift;
  }
  return result;
}

// Clamps to 0 to 1. NaN fails the first comparison and becomes 0, so later conversions to integers
// stay defined.
inline float Share(float value) {
  value = value > 0 ? value : 0;
  return value < 1 ? value : 1;
}

inline Pixel Packed(const PremultipliedColor& color) {
  const auto part = [](float value) { return static_cast<Pixel>(Share(value) * 255 + 0.5f); };
  return part(color.A) << 24 | part(color.R) << 16 | part(color.G) << 8 | part(color.B);
}

/// Ordered-dither thresholds from 0 to 1, against banding in soft gradients.
struct Pattern {
  // The eight extra columns let a row start at any of the eight phases and still have a threshold
  // for each pixel of a cell.
  float Rows[8][Raster::CellWidth + 8];
  constexpr Pattern() : Rows() {
    for (int y = 0; y < 8; ++y) {
      for (int x = 0; x < Raster::CellWidth + 8; ++x) {
        const int a = x & 7, b = a ^ y;
        // Interleaves the bits of x and x ^ y, lowest first, so that neighbours get distant values
        // and each of 0 to 63 occurs once in 8x8 pixels. At x = 1, y = 0 it is 32 + 16 = 48, a
        // threshold of 0.76.
        const int place = (b & 1) << 5 | (a & 1) << 4 | (b & 2) << 2 | (a & 2) << 1 | (b & 4) >> 1 | (a & 4) >> 2;
        Rows[y][x] = (static_cast<float>(place) + 0.5f) / 64;
      }
    }
  }
};
constexpr Pattern kPattern;

/// Narrows a row to where a ramp is in [low, high). Each pixel on a shared edge goes to exactly one neighbour.
void Narrow(float start, float step, float low, float high, int& left, int& right) {
  // The ramp is practically constant along the row, so the row is kept or dropped as a whole;
  // dividing by the step would blow up.
  if (std::abs(step) < 1e-9f) {
    if (start < low || start >= high) right = left;
    return;
  }
  // Nearly flat ramps cross the limits very far away; the clamp keeps the conversion to int in
  // range.
  const float first = std::clamp((low - start) / step, -1e6f, 1e6f),
              last = std::clamp((high - start) / step, -1e6f, 1e6f);
  // With start -0.25, step 0.1 and the range 0 to 1, the crossings are at 2.5 and 12.5, which
  // leaves pixels 3 to 12. A neighbour with the range 1 to 2 begins at 13.
  if (step > 0) {
    left = std::max(left, static_cast<int>(std::ceil(first)));
    right = std::min(right, static_cast<int>(std::ceil(last)));
  } else {
    // On a falling ramp the upper limit comes first. Floor plus one leaves out a pixel exactly at
    // the upper limit and keeps one exactly at the lower, as the half-open range demands.
    left = std::max(left, static_cast<int>(std::floor(last)) + 1);
    right = std::min(right, static_cast<int>(std::floor(first)) + 1);
  }
}

/// A pixel's coverage by the 0 to 1 range of a ramp that is `length` pixels long.
inline float Between(float place, float length, float start, float end) {
  // Adds the coverage at both ends and subtracts 1, so that ranges thinner than a pixel come out
  // right: 0.4 pixels long, seen from its middle with offsets of 0.5, gives 0.7 + 0.7 - 1 = 0.4.
  return std::max(Share(place * length + start) + Share((1 - place) * length + end) - 1, 0.0f);
}

/// The part of one row of a patch that is inside a cell.
struct Span {
  const Patch& What;
  int Left, Y, Count;

  // The ramp's value at the span's first pixel; the loops add the ramp's Right step from there.
  float Across(const Ramp& ramp) const { return ramp.At(Left, Y); }
};

/// One channel interpolated between four corner colours, from 0 to 255.
struct Channel {
  // Rewrites the bilinear blend as a start, two slopes and a twist; the twist is what the last
  // corner differs from the sum of the slopes.
  Channel(const PremultipliedColor* colors, float PremultipliedColor::*part)
      : Start(colors[0].*part * 255),
        Right(colors[1].*part * 255 - Start),
        Down(colors[2].*part * 255 - Start),
        Both(colors[3].*part * 255 - Start - Right - Down) {}
  Pixel At(float s, float t, float threshold) const {
    // Truncating after adding the threshold dithers: 100.25 becomes 101 in a quarter of the pixels
    // and 100 elsewhere. Thresholds stay below 1, so a full 255 never carries into the next
    // channel.
    return static_cast<Pixel>(static_cast<int>(Start + Right * s + (Down + Both * s) * t + threshold));
  }
  float Start, Right, Down, Both;
};

/// The colours that the source is multiplied by.
inline void Tint(const Span& span, Pixel* tints) {
  const PremultipliedColor* colors = span.What.Colors;
  const Channel red(colors, &PremultipliedColor::R), green(colors, &PremultipliedColor::G),
      blue(colors, &PremultipliedColor::B), alpha(colors, &PremultipliedColor::A);
  // The phase comes from the position in the view, not in the span, so the pattern continues
  // across cells and patches.
  const float* pattern = &kPattern.Rows[span.Y & 7][span.Left & 7];
  const float startS = span.Across(span.What.S), startT = span.Across(span.What.T), stepS = span.What.S.Right,
              stepT = span.What.T.Right;
  // A vertical gradient repeats with the dither pattern, so eight pixels give the whole row.
  const bool isEven = stepT == 0 && colors[0] == colors[1] && colors[2] == colors[3];
  const int count = isEven ? std::min(span.Count, 8) : span.Count;
  float placeS[Raster::CellWidth], placeT[Raster::CellWidth];
  for (int i = 0; i < count; ++i) placeS[i] = Share(startS + stepS * static_cast<float>(i));
  for (int i = 0; i < count; ++i) placeT[i] = Share(startT + stepT * static_cast<float>(i));
  for (int i = 0; i < count; ++i) {
    const float s = placeS[i], t = placeT[i], threshold = pattern[i];
    tints[i] = alpha.At(s, t, threshold) << 24 | red.At(s, t, threshold) << 16 | green.At(s, t, threshold) << 8 |
               blue.At(s, t, threshold);
  }
  // Doubles the finished part, 8, 16, 32 and so on. Each copy starts at a multiple of eight, which
  // keeps the dither in phase, and never overlaps its source.
  for (int done = count; done < span.Count; done *= 2)
    std::copy_n(tints, std::min(done, span.Count - done), tints + done);
}

/// Bilinear interpolation; positions are in 256ths of a texel.
template <class Texel>
inline void Mix(const Texel* first, const Texel* right, const Texel* below, const Texel* last, const int* placeU,
                const int* placeV, int count, Texel* result) {
  for (int i = 0; i < count; ++i) {
    const auto x = static_cast<Pixel>(placeU[i]) & 255, y = static_cast<Pixel>(placeV[i]) & 255;
    // The four shares always add up to 256, so an even colour stays as it is. For x = 128 and y =
    // 64 they are 96 first, 96 right, 32 below and 32 last.
    const Pixel shareLast = x * y >> 8, shareRight = x - shareLast, shareBelow = y - shareLast,
                shareFirst = 256 - x - shareBelow;
    if constexpr (sizeof(Texel) == 1) {
      result[i] = static_cast<Texel>(
          (first[i] * shareFirst + right[i] * shareRight + below[i] * shareBelow + last[i] * shareLast) >> 8);
    } else {
      // Sums two channels in one integer; each sum is at most 255 * 256 and fits its 16 bits.
      const auto sum = [&](int shift) {
        const auto pair = [&](Texel texel) { return (texel >> shift) & 0x00FF00FF; };
        return pair(first[i]) * shareFirst + pair(right[i]) * shareRight + pair(below[i]) * shareBelow +
               pair(last[i]) * shareLast;
      };
      result[i] = (sum(0) >> 8 & 0x00FF00FF) | (sum(8) & 0xFF00FF00);
    }
  }
}

/// Samples the source for a span. Returns a pointer into the source if texels align with pixels, otherwise `result`.
template <class Texel, class Allocator>
inline const Texel* Fetch(const Span& span, const std::vector<Texel, Allocator>& texels, Texel* result) {
  const Patch& patch = span.What;
  const int width = patch.Source->Width, height = patch.Source->Height, count = span.Count;
  const Texel* source = texels.data();
  // The added half makes the later rounding down round to the nearest 256th, so texels that should
  // align are not missed by a tiny error.
  const float u = span.Across(patch.U) * 256 + 0.5f, v = span.Across(patch.V) * 256 + 0.5f;
  const float stepU = patch.U.Right * 256, stepV = patch.V.Right * 256;
  int placeU[Raster::CellWidth], placeV[Raster::CellWidth];
  if (!patch.Repeats && stepV == 0 && std::abs(stepU - 256) < 0.01f) {  // not scaled horizontally
    const int startU = static_cast<int>(std::floor(u)),
              startV = std::clamp(static_cast<int>(std::floor(v)), 0, (height - 1) * 256);
    const int x = startU >> 8, y = startV >> 8, partU = startU & 255, partV = startV & 255;
    // The row must lie within the source, including one more texel on the right if positions fall
    // between texels. Otherwise the general way below clamps each pixel.
    if (x >= 0 && x + count + (partU > 0) <= width) {
      // Without a vertical fraction the lower row is the same row, so the source's last row never
      // reads past the end.
      const Texel *first = source + y * width + x, *below = first + (partV > 0 ? width : 0);
      if (partU == 0 && partV == 0) return first;
      std::fill_n(placeU, count, partU);
      std::fill_n(placeV, count, partV);
      Mix(first, first + (partU > 0), below, below + (partU > 0), placeU, placeV, count, result);
      return result;
    }
  }
  Texel first[Raster::CellWidth], right[Raster::CellWidth], below[Raster::CellWidth], last[Raster::CellWidth];
  if (patch.Repeats) {
    // The remainder of a negative number is negative in C++: with 1024 for the full width, -10 has
    // to become 1014.
    const auto wrapped = [](float place, int full) {
      const int rest = static_cast<int>(std::floor(place)) % full;
      return rest < 0 ? rest + full : rest;
    };
    for (int i = 0; i < count; ++i) {
      placeU[i] = wrapped(u + stepU * static_cast<float>(i), width * 256);
      placeV[i] = wrapped(v + stepV * static_cast<float>(i), height * 256);
      const int x = placeU[i] >> 8, y = placeV[i] >> 8;
      // The neighbour of the last texel is the first one, so repeated pictures join without a
      // seam.
      const int nextX = x + 1 < width ? x + 1 : 0, nextRow = (y + 1 < height ? y + 1 : 0) * width;
      first[i] = source[y * width + x];
      right[i] = source[y * width + nextX];
      below[i] = source[nextRow + x];
      last[i] = source[nextRow + nextX];
    }
  } else {
    // Just short of the last texel, so that there is always a right and a lower neighbour
    const auto lastU = static_cast<float>((width - 1) * 256 - 1), lastV = static_cast<float>((height - 1) * 256 - 1);
    // In a source 4 wide the limit is 767: texel 2 with a share of 255 / 256 for texel 3.
    for (int i = 0; i < count; ++i)
      placeU[i] = static_cast<int>(std::min(std::max(u + stepU * static_cast<float>(i), 0.0f), lastU));
    for (int i = 0; i < count; ++i)
      placeV[i] = static_cast<int>(std::min(std::max(v + stepV * static_cast<float>(i), 0.0f), lastV));
    for (int i = 0; i < count; ++i) {
      const Texel* from = source + (placeV[i] >> 8) * width + (placeU[i] >> 8);
      first[i] = from[0];
      right[i] = from[1];
      below[i] = from[width];
      last[i] = from[width + 1];
    }
  }
  Mix(first, right, below, last, placeU, placeV, count, result);
  return result;
}

/// Applies greyscale and overbright.
inline void Alter(const Patch& patch, int count, Pixel* colors) {
  // Overbright in 256ths: 1.5 becomes 384. With at most 64 the products below fit 32 bits.
  const auto factor = static_cast<Pixel>(std::clamp(patch.Overbright, 0.0f, 64.0f) * 256);
  for (int i = 0; i < count; ++i) {
    const Pixel alpha = colors[i] >> 24;
    Pixel red = (colors[i] >> 16) & 255, green = (colors[i] >> 8) & 255, blue = colors[i] & 255;
    // The weights add up to 256, so white stays white.
    if (patch.IsGrey) red = green = blue = (red * 77 + green * 151 + blue * 28) >> 8;
    // Capping at alpha keeps the colour validly premultiplied, which blending relies on: at alpha
    // 128, a red of 100 times 1.5 stops at 128.
    red = std::min(red * factor >> 8, alpha), green = std::min(green * factor >> 8, alpha),
    blue = std::min(blue * factor >> 8, alpha);
    colors[i] = alpha << 24 | red << 16 | green << 8 | blue;
  }
}

/// Multiplies each pixel by the patch's coverage.
inline void Shade(const Span& span, Pixel* colors) {
  const Patch& patch = span.What;
  const float s = span.Across(patch.S), t = span.Across(patch.T), stepS = patch.S.Right, stepT = patch.T.Right;
  constexpr float kInside = 1e6f;  // an inner edge, shared with another piece
  // Only a true outer edge fades, with half coverage where a pixel's centre is on it. At an inner
  // edge the huge offset gives full coverage, so adjoining pieces show no seam.
  const float left = patch.Left <= 0 ? 0.5f : kInside, right = patch.Right >= 1 ? 0.5f : kInside;
  const float top = patch.Top <= 0 ? 0.5f : kInside, bottom = patch.Bottom >= 1 ? 0.5f : kInside;
  float coverage[Raster::CellWidth];
  for (int i = 0; i < span.Count; ++i) {
    const auto at = static_cast<float>(i);
    coverage[i] = patch.IsSmooth ? Between(s + stepS * at, patch.Width, left, right) *
                                       Between(t + stepT * at, patch.Height, top, bottom)
                                 : 1;
  }
  if (patch.Cuts != Patch::Cut::None) {
    const float a = span.Across(patch.CutA) + 0.5f, b = span.Across(patch.CutB) + 0.5f;
    const bool both = patch.Cuts == Patch::Cut::Both;
    for (int i = 0; i < span.Count; ++i) {
      const auto at = static_cast<float>(i);
      // The cuts are distances in pixels, so adding a half turns them into coverage that fades
      // over one pixel. The smaller of the two intersects the cuts, the larger unites them.
      const float first = Share(a + patch.CutA.Right * at), second = Share(b + patch.CutB.Right * at);
      coverage[i] *= both ? std::min(first, second) : std::max(first, second);
    }
  }
  for (int i = 0; i < span.Count; ++i)
    colors[i] = Scaled(colors[i], static_cast<Pixel>(static_cast<int>(coverage[i] * 255 + 0.5f)));
}

// Adds the colour channels, stopping at 255, and keeps the alpha that is there: 250 + 20 gives
// 255.
inline void Add(const Pixel* colors, int count, Pixel* to) {
  for (int i = 0; i < count; ++i) {
    Pixel sum = to[i] & 0xFF000000;
    for (int shift = 0; shift < 24; shift += 8)
      sum |= std::min(((to[i] >> shift) & 255) + ((colors[i] >> shift) & 255), 255u) << shift;
    to[i] = sum;
  }
}

/// Draws the part of a patch inside a box. The mask's first byte belongs to the box's first pixel.
///
/// Rows are processed by simple loops over small arrays, one step per loop, so that the compiler vectorises them: once
/// for the baseline CPU and once for AVX2. Clang gets the first alone: it cannot inline everything into clones.
#if !defined(__clang__) && !defined(__SANITIZE_ADDRESS__) && !defined(__SANITIZE_THREAD__)
[[gnu::flatten, gnu::optimize("O3")]]
#if defined(__x86_64__)
[[gnu::target_clones("avx2", "default")]]
#endif
#endif
void DrawArea(const Patch& patch, const PixelBox& box, Row& row, Pixel* pixels, int stride,
                   const std::uint8_t* mask) {
  // Half a pixel as a fraction of the patch, for the faded rim outside its edge: a width of 100
  // widens 0 to 1 into -0.005 to 1.005.
  const float marginS = patch.IsSmooth ? 0.5f / patch.Width : 0, marginT = patch.IsSmooth ? 0.5f / patch.Height : 0;
  const float fromS = patch.Left <= 0 ? -marginS : patch.Left, toS = patch.Right >= 1 ? 1 + marginS : patch.Right;
  const float fromT = patch.Top <= 0 ? -marginT : patch.Top, toT = patch.Bottom >= 1 ? 1 + marginT : patch.Bottom;
  const bool isStraight = patch.IsStraight, isShaded = patch.IsSmooth || patch.Cuts != Patch::Cut::None;
  const bool isAltered = patch.IsGrey || patch.Overbright != 1;
  const Pixel tint = Packed(patch.Colors[0]);
  const bool isTinted = !patch.IsPlain || tint != 0xFFFFFFFF;
  const bool hidesUnder = patch.Hides() && !mask;
  // A plain patch gets its tints once for all rows, so the steps below must not write to them.
  if (patch.IsPlain) std::fill_n(row.Tints, box.Width(), tint);

  for (int y = box.Top; y < box.Bottom; ++y) {
    const auto down = static_cast<float>(y);
    int left = box.Left, right = box.Right;  // an axis-aligned patch fills its bounds
    // Skips pixels that a cut would leave without coverage, half a pixel beyond its line. This
    // works only where both cuts must hold; with Either, the other cut may still show the pixel.
    if (patch.Cuts == Patch::Cut::Both) {
      for (const Ramp& cut : {patch.CutA, patch.CutB})
        Narrow(cut.Start + cut.Down * down, cut.Right, -0.5f, 1e6f, left, right);
    }
    if (!isStraight) {
      Narrow(patch.S.Start + patch.S.Down * down, patch.S.Right, fromS, toS, left, right);
      Narrow(patch.T.Start + patch.T.Down * down, patch.T.Right, fromT, toT, left, right);
    }
    if (left >= right) continue;
    const Span span{patch, left, y, right - left};
    const int count = span.Count;
    Pixel* to = pixels + static_cast<std::ptrdiff_t>(y) * stride + left;
    if (!patch.IsPlain) Tint(span, row.Tints);

    const Pixel* colors = row.Tints;
    // Such a source has only one byte of coverage per texel; the colour comes from the tint alone.
    if (patch.Source && !patch.Source->Coverage.empty()) {
      const std::uint8_t* coverage = Fetch(span, patch.Source->Coverage, row.Coverage);
      for (int i = 0; i < count; ++i) row.Colors[i] = Scaled(row.Tints[i], coverage[i]);
      colors = row.Colors;
    } else if (patch.Source) {
      colors = Fetch(span, patch.Source->Colors, row.Colors);
      if (isTinted) {
        for (int i = 0; i < count; ++i) row.Colors[i] = Product(colors[i], row.Tints[i]);
        colors = row.Colors;
      }
    }
    if (isAltered) {
      // The colours may still be in the source or among the tints that later rows need, so they
      // are copied before being changed in place.
      if (colors != row.Colors) std::copy_n(colors, count, row.Colors);
      Alter(patch, count, row.Colors);
      colors = row.Colors;
    }
    if (isShaded) {
      if (colors != row.Colors) std::copy_n(colors, count, row.Colors);
      int whole = left, edge = right;  // between these every pixel is covered
      if (patch.Cuts == Patch::Cut::None) {
        // Moves in by a whole pixel from the widened range, to half a pixel inside the edge. For a
        // width of 100 that leaves 0.005 to 0.995 at full coverage, so just the two ends need
        // shading.
        Narrow(patch.S.Start + patch.S.Down * static_cast<float>(y), patch.S.Right, fromS + 2 * marginS,
               toS - 2 * marginS, whole, edge);
        Narrow(patch.T.Start + patch.T.Down * static_cast<float>(y), patch.T.Right, fromT + 2 * marginT,
               toT - 2 * marginT, whole, edge);
      }
      // With cuts, or without a covered middle, the first call below shades the whole row and the
      // second gets no pixels.
      if (whole >= edge || patch.Cuts != Patch::Cut::None) whole = edge = right;
      Shade({patch, left, y, whole - left}, row.Colors);
      Shade({patch, edge, y, right - edge}, row.Colors + (edge - left));
      colors = row.Colors;
    }
    if (mask) {
      // Mask rows are a cell's width apart, however narrow the box is.
      const std::uint8_t* open = mask + (y - box.Top) * Raster::CellWidth + (left - box.Left);
      for (int i = 0; i < count; ++i) row.Colors[i] = Scaled(colors[i], open[i]);
      colors = row.Colors;
    }
    if (hidesUnder) {
      std::copy_n(colors, count, to);
    } else if (patch.IsAdditive) {
      Add(colors, count, to);
    } else {
      // Since no channel exceeds its alpha, the sum stays within 255 and cannot carry. Half red
      // over white: red is 128 + 127 = 255, green 0 + 127.
      for (int i = 0; i < count; ++i) to[i] = colors[i] + Scaled(to[i], 255 - (colors[i] >> 24));
    }
  }
}

/// A line is the union of its segments, each a round brush swept from one point to the next.
void DrawLine(const DrawList& frame, const Patch& patch, const PixelBox& box, Row& row, Pixel* pixels, int stride,
              const std::uint8_t* mask) {
  const std::span<const PatchPoint> points(&frame.Points[static_cast<std::size_t>(patch.FirstPoint)],
                                           static_cast<std::size_t>(patch.PointCount));
  for (int y = box.Top; y < box.Bottom; ++y) {
    // Keeps the highest coverage that any segment gives a pixel and blends once at the end.
    // Blending each segment would darken the joints of a translucent line.
    float best[Raster::CellWidth] = {};
    const float middle = static_cast<float>(y) + 0.5f;
    int left = box.Right, right = box.Left;
    // Fewer than two points make no segment and draw nothing.
    for (std::size_t i = 0; i + 1 < points.size(); ++i) {
      const PatchPoint &from = points[i], &to = points[i + 1];
      // The extra pixel leaves room for the faded edge.
      const float reach = std::max(from.Radius, to.Radius) + 1;
      const auto [top, bottom] = std::minmax(from.Position.Y, to.Position.Y);
      if (middle < top - reach || middle > bottom + reach) continue;
      const auto [low, high] = std::minmax(from.Position.X, to.Position.X);
      const int first = std::max(box.Left, static_cast<int>(low - reach)),
                last = std::min(box.Right, static_cast<int>(high + reach) + 1);
      const Vec2 way = to.Position - from.Position;
      // Two equal points would divide by zero; with the lower limit they draw a dot.
      const float length = std::max(Dot(way, way), 1e-6f);
      for (int x = first; x < last; ++x) {
        const Vec2 at = Vec2{static_cast<float>(x) + 0.5f, middle} - from.Position;
        // The nearest place on the segment, clamped to its ends, which makes the ends round. From
        // (0, 0) to (10, 0), a pixel at 12.5 gets the share 1 and measures its distance from the
        // end point.
        const float share = Share(Dot(at, way) / length);
        const float radius = from.Radius + (to.Radius - from.Radius) * share;
        const Vec2 off = at - way * share;
        // Fades over one pixel around the radius. Lines thinner than a pixel become fainter
        // instead of breaking up: a radius of 0.25 covers at most half.
        const float coverage = std::min(radius + 0.5f - std::sqrt(Dot(off, off)), std::min(1.0f, radius * 2));
        if (coverage <= best[x - box.Left]) continue;
        best[x - box.Left] = coverage;
        const auto mix = [&](float PremultipliedColor::*part) {
          return (from.Color.*part + (to.Color.*part - from.Color.*part) * share) * coverage;
        };
        row.Colors[x - box.Left] = Packed({mix(&PremultipliedColor::R), mix(&PremultipliedColor::G),
                                           mix(&PremultipliedColor::B), mix(&PremultipliedColor::A)});
      }
      left = std::min(left, first);
      right = std::max(right, last);
    }
    Pixel* to = pixels + static_cast<std::ptrdiff_t>(y) * stride;
    for (int x = left; x < right; ++x) {
      // Colours were written just where coverage was found; elsewhere the buffer holds leftovers
      // from other rows.
      if (best[x - box.Left] <= 0) continue;
      Pixel color = row.Colors[x - box.Left];
      if (mask) color = Scaled(color, mask[(y - box.Top) * Raster::CellWidth + x - box.Left]);
      to[x] = color + Scaled(to[x], 255 - (color >> 24));
    }
  }
}

}  // namespace

void Raster::DrawCell(const DrawList& frame, std::span<const std::uint32_t> patches, const PixelBox& cell,
                      std::uint32_t* pixels, int stride) {
  // The prepared coverage belongs to one cell, so a mask left from the previous cell must not be
  // reused.
  _mask = -1;
  for (std::uint32_t patch : patches) Draw(frame, frame.Patches[patch], cell, pixels, stride);
}

void Raster::Draw(const DrawList& frame, const Patch& patch, const PixelBox& cell, std::uint32_t* pixels, int stride) {
  const PixelBox box = patch.Bounds.Intersect(cell);
  if (box.IsEmpty()) return;
  // Prepared for the whole cell, not just this box, so that following patches with the same mask
  // can use it. This has to precede the drawing below, since the mask's patches use the same row
  // buffers.
  if (patch.Mask >= 0 && patch.Mask != _mask) PrepareMask(frame, patch.Mask, cell);
  const std::uint8_t* mask =
      patch.Mask < 0 ? nullptr : _coverage + (box.Top - cell.Top) * CellWidth + (box.Left - cell.Left);
  if (patch.What == Patch::Kind::Line) {
    DrawLine(frame, patch, box, _row, pixels, stride, mask);
  } else {
    DrawArea(patch, box, _row, pixels, stride, mask);
  }
}

void Raster::PrepareMask(const DrawList& frame, int mask, const PixelBox& cell) {
  const PatchMask& wanted = frame.Masks[static_cast<std::size_t>(mask)];
  const bool isNested = wanted.Parent >= 0;
  // The parent's coverage has to be in _coverage before it is multiplied below; the recursion ends
  // at a mask without a parent.
  if (isNested && wanted.Parent != _mask) PrepareMask(frame, wanted.Parent, cell);
  // The patches blend over what is there, so the layer has to start transparent.
  std::fill(std::begin(_layer), std::end(_layer), 0u);
  // Offset so that the cell's first pixel maps to the start of the layer
  std::uint32_t* origin = _layer - (static_cast<std::ptrdiff_t>(cell.Top) * CellWidth + cell.Left);
  for (const Patch& patch : wanted.Patches) Draw(frame, patch, cell, origin, CellWidth);
  for (int i = 0; i < CellWidth * CellHeight; ++i) {
    const std::uint32_t coverage = _layer[i] >> 24;
    // Narrows the parent's coverage in place: 128 within 128 leaves 128 * 128 / 255 = 64.
    _coverage[i] = static_cast<std::uint8_t>(isNested ? coverage * _coverage[i] / 255 : coverage);
  }
  // Set last, because preparing the parent has put its own index here.
  _mask = mask;
}

}  // namespace Engine
