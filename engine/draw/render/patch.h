#pragma once

#include <cstdint>
#include <vector>

#include "engine/draw/render/bitmap.h"
#include "engine/math/vector.h"

namespace Engine {

/// A value that changes evenly over the pixels: at the centre of the top left one, and by a step to the right and down.
struct Ramp {
  float Start = 0, Right = 0, Down = 0;
  float At(int x, int y) const { return Start + Right * static_cast<float>(x) + Down * static_cast<float>(y); }
  Ramp operator*(float factor) const { return {Start * factor, Right * factor, Down * factor}; }
  Ramp operator+(float offset) const { return {Start + offset, Right, Down}; }
  Ramp operator+(const Ramp& other) const { return {Start + other.Start, Right + other.Right, Down + other.Down}; }
};

/// Red, green, blue and opacity, premultiplied; 1 is full.
struct Light {
  float R = 1, G = 1, B = 1, A = 1;
  bool operator==(const Light&) const = default;
};

/// What a frame is made of: a piece of a parallelogram on the view, with colours and a picture or coverage on it.
struct Patch {
  enum class Kind : std::uint8_t { Area, Line };
  enum class Cut : std::uint8_t { None, Both, Either };

  PixelBox Bounds;  // the only pixels that it touches
  Kind What = Kind::Area;
  Cut Cuts = Cut::None;  // only the side of the lines where CutA and CutB are above 0, in pixels
  bool IsGrey = false;
  bool IsAdditive = false;
  bool Repeats = false;     // the source has no end
  bool IsSmooth = false;    // its outer edges may lie between pixels
  bool IsPlain = true;      // all four colours are alike
  bool IsStraight = false;  // not turned: it fills its bounds

  Ramp S, T;                                       // the place in the parallelogram, from its top left: 0 to 1
  float Left = 0, Right = 1, Top = 0, Bottom = 1;  // the piece of it, as S and T
  float Width = 0, Height = 0;                     // of the parallelogram, in pixels across
  Light Colors[4];  // top left, top right, bottom left, bottom right of the parallelogram
  float Overbright = 1;
  Ramp CutA, CutB;

  const Bitmap* Source = nullptr;  // none: plain; else at least two texels wide and high
  Ramp U, V;                       // the place in it; 0 is the centre of the first texel

  int Mask = -1;
  int FirstPoint = 0, PointCount = 0;  // of a line
  std::uint64_t Outside = 0;           // stands for the content of its source, mask and points

  /// Nothing of what lies under it can be seen.
  bool Hides() const;
  std::uint64_t Hash() const;
};

/// What a mask lets through is the opacity of its patches, and of its parent's.
struct PatchMask {
  std::vector<Patch> Patches;
  int Parent = -1;
  std::uint64_t Hash = 0;
};

struct PatchPoint {
  Vec2 Position;  // pixels from the top left
  float Radius = 0;
  Light Color;
};

/// A frame as it was painted, ready to be turned into pixels.
struct Picturing {
  std::vector<Patch> Patches;
  std::vector<PatchMask> Masks;  // the first MaskCount of them; the others keep their memory for later frames
  std::size_t MaskCount = 0;
  std::vector<PatchPoint> Points;

  void Clear() {
    Patches.clear();
    MaskCount = 0;
    Points.clear();
  }
};

/// A number that stands for some memory.
std::uint64_t HashOf(const void* bytes, std::size_t size, std::uint64_t seed = 0);

}  // namespace Engine
