#pragma once

#include <memory>
#include <span>

#include "engine/draw/render/patch.h"
#include "engine/draw/render/raster.h"
#include "engine/draw/render/workers.h"

namespace Engine {

/// Keeps the pixels of a view. Of a new frame only those cells are drawn whose patches differ from the last one's, each
/// from its last patch that hides all before it, on all processors.
class Compositor {
 public:
  /// What changes is also written to the copy, when there is one: rows `copyStride` pixels apart.
  void Render(const Picturing& frame, int width, int height, std::uint32_t* copy = nullptr, int copyStride = 0);

  /// Rows from the top, without gaps.
  const std::vector<std::uint32_t>& Pixels() const { return _pixels; }
  /// The cells that the last call drew anew.
  std::span<const PixelBox> Changes() const { return _changes; }

 private:
  struct Cell {
    std::vector<std::uint32_t> Patches;
    std::uint64_t Hash = 0, Shown = 0;
  };
  void Sort(const Picturing& frame);

  int _width = 0, _height = 0, _columns = 0;
  std::vector<std::uint32_t> _pixels;
  std::vector<Cell> _cells;
  std::vector<PixelBox> _changes;
  std::vector<std::uint32_t> _changed;  // the cells behind them
  std::unique_ptr<Workers> _workers;
  std::vector<std::unique_ptr<Raster>> _rasters;  // one for each worker
};

}  // namespace Engine
