#pragma once

#include <future>
#include <memory>
#include <span>

#include "engine/draw/render/patch.h"
#include "engine/draw/render/raster.h"
#include "engine/draw/render/workers.h"

namespace Engine {

/// Holds a view's pixels. Redraws, in parallel, only the cells whose patches changed since the last frame, each
/// starting at the last patch that hides everything under it.
class Compositor {
 public:
  /// Allocates the pixels for the first Render on another thread: the system takes a while to map that much memory.
  void Reserve(int width, int height);
  /// Changed pixels are also written to `copy`, if given; `copyStride` is in pixels.
  void Render(const DrawList& frame, int width, int height, std::uint32_t* copy = nullptr, int copyStride = 0);

  /// Top row first, without padding.
  const std::vector<std::uint32_t>& Pixels() const { return _pixels; }
  /// The cells redrawn by the last Render.
  std::span<const PixelBox> Changes() const { return _changes; }

 private:
  struct Cell {
    std::vector<std::uint32_t> Patches;
    std::uint64_t Hash = 0, Shown = 0;
  };
  /// Whether the patches differ from the last frame's. Hashes only those that do: most of a frame stays as it was.
  bool TakeChanges(const std::vector<Patch>& patches);
  /// Bins the patches into cells.
  void Sort(const std::vector<Patch>& patches);

  std::vector<Patch> _known;  // the last frame's
  std::vector<std::uint64_t> _hashes;
  int _width = 0, _height = 0, _columns = 0;
  std::vector<std::uint32_t> _pixels;
  std::future<std::vector<std::uint32_t>> _reserved;
  std::vector<Cell> _cells;
  std::vector<PixelBox> _changes;
  std::vector<std::uint32_t> _changed;  // their indices in _cells
  std::unique_ptr<Workers> _workers;
  std::vector<std::unique_ptr<Raster>> _rasters;  // one for each worker
};

}  // namespace Engine
