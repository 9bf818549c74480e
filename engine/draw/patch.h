#pragma once

#include <cstdint>
#include <vector>

#include "engine/draw/bitmap.h"
#include "engine/math/vector.h"

namespace Engine {

/// A value that changes evenly over the pixels: at the centre of the top left one, and by a step to the right and down.
struct Ramp {
  float Start = 0, Right = 0, Down = 0;
  float At(int x, int y) const { return Start + Right * static_cast<float>(x) + Down * static_cast<float>(y); }
  Ramp operator*(float factor) const { return {Start * factor, Right * factor, Down * factor}; }
  Ramp operator+(float offset) const { return {Start + offset, Right, Down}; }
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
  bool IsGrey = false;
  bool IsAdditive = false;
  bool Repeats = false;     // the source has no end
  bool IsTriangle = false;  // only the half next to its first corner
  bool IsSmooth = false;    // its outer edges may lie between pixels
  Cut Cuts = Cut::None;     // only the side of the lines where CutA and CutB are above 0, in pixels
  int Mask = -1;

  Ramp S, T;                                       // the place in the parallelogram, from its top left: 0 to 1
  float Left = 0, Right = 1, Top = 0, Bottom = 1;  // the piece of it, as S and T
  float Width = 0, Height = 0;                     // of the parallelogram, in pixels across
  Ramp CutA, CutB;

  const Bitmap* Source = nullptr;  // none: plain
  PixelBox Texels;                 // what may be read of it
  Ramp U, V;                       // the place in it; 0 is the centre of the first texel

  Light Colors[4];      // top left, top right, bottom left, bottom right of the parallelogram
  bool IsPlain = true;  // all four are alike
  float Overbright = 1;

  int FirstPoint = 0, PointCount = 0;  // of a line
};

/// What a mask lets through is the opacity of its patches, and of its parent's.
struct PatchMask {
  int FirstPatch = 0, PatchCount = 0;
  int Parent = -1;
};

struct PatchPoint {
  Vec2 Position;  // pixels from the top left
  float Radius = 0;
  Light Color;
};

/// A frame as it was painted, ready to be turned into pixels.
struct Picturing {
  std::vector<Patch> Patches;
  std::vector<Patch> MaskPatches;
  std::vector<PatchMask> Masks;
  std::vector<PatchPoint> Points;

  void Clear() {
    Patches.clear();
    MaskPatches.clear();
    Masks.clear();
    Points.clear();
  }
};

}  // namespace Engine
