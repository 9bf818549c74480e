#pragma once

#include <span>

#include "engine/draw/render/patch.h"

namespace Engine {

/// Rasterises patches one cell of the view at a time, so that the working set stays in the CPU cache. One per thread.
class Raster {
 public:
  static constexpr int CellWidth = 128, CellHeight = 64;

  /// Draws patches in their order. `pixels` is the whole view, rows of `stride` pixels.
  void DrawCell(const DrawList& frame, std::span<const std::uint32_t> patches, const PixelBox& cell,
                std::uint32_t* pixels, int stride);

  /// Scratch buffers for one row of a cell.
  struct Row {
    std::uint32_t Colors[CellWidth], Tints[CellWidth];
    std::uint8_t Coverage[CellWidth];
  };

 private:
  void Draw(const DrawList& frame, const Patch& patch, const PixelBox& cell, std::uint32_t* pixels, int stride);
  void PrepareMask(const DrawList& frame, int mask, const PixelBox& cell);

  Row _row;
  int _mask = -1;  // the one that _coverage holds
  std::uint8_t _coverage[CellWidth * CellHeight];
  std::uint32_t _layer[CellWidth * CellHeight];
};

}  // namespace Engine
