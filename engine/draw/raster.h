#pragma once

#include "engine/draw/patch.h"

namespace Engine {

/// Turns patches into pixels, in one cell of the view after the other. One for each thread.
class Raster {
 public:
  static constexpr int CellWidth = 128, CellHeight = 64;

  /// Draws a patch where it lies inside the cell. `pixels` is the whole view, rows of `stride` pixels.
  void Draw(const Picturing& picture, const Patch& patch, const PixelBox& cell, std::uint32_t* pixels, int stride);
  /// The next cell, or the next frame.
  void Begin() { _mask = -1; }

 private:
  void DrawRow(const Picturing& picture, const Patch& patch, int y, int left, int right, std::uint32_t* row,
               const std::uint8_t* mask);
  void PrepareMask(const Picturing& picture, int mask, const PixelBox& cell);

  int _mask = -1;  // the one that _coverage holds
  std::uint8_t _coverage[CellWidth * CellHeight];
  std::uint32_t _layer[CellWidth * CellHeight];
  std::uint32_t _line[CellWidth];
};

}  // namespace Engine
