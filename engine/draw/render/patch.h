#pragma once

#include <cstdint>
#include <cstring>
#include <vector>

#include "engine/draw/bitmap.h"
#include "engine/math/vector.h"

namespace Engine {

/// A linear function of the pixel position: its value at the centre of the top left pixel, and its steps right and
/// down.
struct Ramp {
  float Start = 0, Right = 0, Down = 0;
  float At(int x, int y) const { return Start + Right * static_cast<float>(x) + Down * static_cast<float>(y); }
  Ramp operator*(float factor) const { return {Start * factor, Right * factor, Down * factor}; }
  Ramp operator+(float offset) const { return {Start + offset, Right, Down}; }
  Ramp operator+(const Ramp& other) const { return {Start + other.Start, Right + other.Right, Down + other.Down}; }
};

/// Red, green, blue and opacity, premultiplied; 1 is full.
struct PremultipliedColor {
  float R = 1, G = 1, B = 1, A = 1;
  bool operator==(const PremultipliedColor&) const = default;
};

/// The drawing primitive: part of a parallelogram on the view, with colours and a picture or coverage.
///
/// Compared and hashed by its bytes: it must not have padding.
struct Patch {
  enum class Kind : std::uint8_t { Area, Line };
  enum class Cut : std::uint8_t { None, Both, Either };

  PixelBox Bounds;  // the only pixels that it touches
  Kind What = Kind::Area;
  Cut Cuts = Cut::None;  // clips to where CutA and CutB (in pixels) are positive
  bool IsGrey = false;
  bool IsAdditive = false;
  bool Repeats = false;     // the source wraps around
  bool IsSmooth = false;    // anti-aliased outer edges
  bool IsPlain = true;      // all four colours are equal
  bool IsStraight = false;  // axis-aligned: it fills its bounds

  Ramp S, T;                                       // position in the parallelogram, 0 to 1 from its top left
  float Left = 0, Right = 1, Top = 0, Bottom = 1;  // the part drawn, in S and T
  float Width = 0, Height = 0;                     // of the parallelogram, in pixels across
  PremultipliedColor Colors[4];  // top left, top right, bottom left, bottom right of the parallelogram
  float Overbright = 1;
  Ramp CutA, CutB;
  int Mask = -1;

  const Bitmap* Source = nullptr;  // null for a solid fill; otherwise at least 2x2 texels
  Ramp U, V;                       // texel coordinates; 0 is the centre of the first texel

  int FirstPoint = 0, PointCount = 0;  // of a line
  std::uint64_t Outside = 0;           // hash of its source, mask and points

  /// Whether it completely hides what is under it.
  bool Hides() const;
  std::uint64_t Hash() const;
  bool operator==(const Patch& other) const { return std::memcmp(this, &other, sizeof *this) == 0; }
};
static_assert(sizeof(Patch) == 216, "Either new fields add to this, or there is padding");

/// A mask's coverage is the alpha of its patches times its parent's coverage.
struct PatchMask {
  std::vector<Patch> Patches;
  int Parent = -1;
  std::uint64_t Hash = 0;
};

struct PatchPoint {
  Vec2 Position;  // pixels from the top left
  float Radius = 0;
  PremultipliedColor Color;
};

/// A recorded frame, ready to rasterise.
struct DrawList {
  std::vector<Patch> Patches;
  std::vector<PatchMask> Masks;  // the first MaskCount are in use; the rest keep their memory for reuse
  std::size_t MaskCount = 0;
  std::vector<PatchPoint> Points;

  void Clear() {
    Patches.clear();
    MaskCount = 0;
    Points.clear();
  }
};

/// Hashes raw bytes.
std::uint64_t HashOf(const void* bytes, std::size_t size, std::uint64_t seed = 0);

}  // namespace Engine
