#pragma once

#include <unordered_map>

#include "engine/draw/painter.h"
#include "engine/draw/patch.h"
#include "engine/draw/renditions.h"

namespace Engine {

/// What a painter writes down, and what it remembers from frame to frame.
struct Painter::Recorder {
  /// A rounded rectangle as coverage; what is long enough is kept short and stretched.
  struct ShapeKey {
    int Width, Height, Radius, Border, Softness;  // lengths in quarters of a pixel
    bool operator==(const ShapeKey&) const = default;
  };
  struct HashShape {
    std::size_t operator()(const ShapeKey& key) const;
  };
  struct ShapeEntry {
    Bitmap Pixels;
    int LastFrame = 0;
  };
  struct Level {
    PixelBox Clip;
    int Mask = -1;
  };

  void Begin(int width, int height);
  const Bitmap& FindShape(const ShapeKey& key);

  Picturing Frame;
  Engine::Renditions Renditions;
  std::unordered_map<ShapeKey, ShapeEntry, HashShape> Shapes;
  int Number = 0;  // of the frame

  int Width = 0, Height = 0;
  Level Now;
  std::vector<Level> Levels;
  std::vector<int> OpenMasks;  // for each mask that is being drawn: its first patch
};

}  // namespace Engine
