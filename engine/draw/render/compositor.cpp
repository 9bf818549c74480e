/*
 * Turns a frame's patches into pixels, redrawing just the grid cells whose content differs from
 * what they show. Render compares the list with the last one, rehashing the patches that differ,
 * then bins them into cells and hands the cells with a new hash to the workers. Patches are
 * matched by position, so _known, _hashes and the frame's list share one index.
 */
#include "engine/draw/render/compositor.h"

namespace Engine {

namespace {
constexpr std::uint32_t kBlack = 0xFF000000;
}

void Compositor::Reserve(int width, int height) {
  _reserved =
      std::async(std::launch::async, [count = static_cast<std::size_t>(width) * static_cast<std::size_t>(height)] {
        return std::vector(count, kBlack);
      });
}

void Compositor::Render(const DrawList& frame, int width, int height, std::uint32_t* copy, int copyStride) {
  if (!_workers) {
    _workers = std::make_unique<Workers>();
    for (int i = 0; i < _workers->Count(); ++i) _rasters.push_back(std::make_unique<Raster>());
  }
  _changes.clear();
  _changed.clear();
  const bool isResized = width != _width || height != _height;
  // TakeChanges has to run on a resize too, since Sort reads the hashes it leaves.
  if (!TakeChanges(frame.Patches) && !isResized) return;
  if (isResized) {
    _width = width;
    _height = height;
    _columns = (width + Raster::CellWidth - 1) / Raster::CellWidth;
    const int rows = (height + Raster::CellHeight - 1) / Raster::CellHeight;
    // If the reserved size turns out wrong, the next check replaces the pixels.
    if (_reserved.valid()) _pixels = _reserved.get();
    // A new vector: resize() would keep the capacity of the largest view so far, or double it.
    const std::size_t count = static_cast<std::size_t>(width) * static_cast<std::size_t>(height);
    if (_pixels.size() != count) _pixels = std::vector(count, kBlack);
    // New cells have Shown at 0 while Sort starts hashes at 1, so even a cell without patches is
    // painted once.
    _cells.assign(static_cast<std::size_t>(_columns * rows), {});
  }
  Sort(frame.Patches);
  for (std::size_t at = 0; at < _cells.size(); ++at) {
    Cell& cell = _cells[at];
    if (cell.Hash == cell.Shown) continue;
    cell.Shown = cell.Hash;
    const int left = static_cast<int>(at) % _columns * Raster::CellWidth,
              top = static_cast<int>(at) / _columns * Raster::CellHeight;
    _changes.push_back(
        PixelBox{left, top, left + Raster::CellWidth, top + Raster::CellHeight}.Intersect({0, 0, _width, _height}));
    _changed.push_back(static_cast<std::uint32_t>(at));
  }
  // Workers need no lock: the boxes don't overlap, and each worker has its own raster.
  auto draw = [&](int step, int worker) {
    const Cell& cell = _cells[_changed[static_cast<std::size_t>(step)]];
    const PixelBox& box = _changes[static_cast<std::size_t>(step)];
    // Without a first patch that hides the whole box, the last frame's pixels would show through,
    // so they are blacked out.
    if (cell.Patches.empty() || !frame.Patches[cell.Patches.front()].Hides() ||
        !frame.Patches[cell.Patches.front()].Bounds.Contains(box)) {
      for (int y = box.Top; y < box.Bottom; ++y)
        std::fill_n(&_pixels[static_cast<std::size_t>(y * _width + box.Left)], box.Width(), kBlack);
    }
    _rasters[static_cast<std::size_t>(worker)]->DrawCell(frame, cell.Patches, box, _pixels.data(), _width);
    // Without a copy, the loop starts at its end. A copy gets the changed cells alone, so it must
    // still hold the rest from earlier frames.
    for (int y = copy ? box.Top : box.Bottom; y < box.Bottom; ++y) {
      std::copy_n(&_pixels[static_cast<std::size_t>(y * _width + box.Left)], box.Width(),
                  copy + static_cast<std::ptrdiff_t>(y) * copyStride + box.Left);
    }
  };
  _workers->Run(static_cast<int>(_changed.size()), draw);
}

// With 5 known patches and 7 new ones, the first 5 are compared and the last 2 appended.
bool Compositor::TakeChanges(const std::vector<Patch>& patches) {
  const std::size_t count = std::min(patches.size(), _known.size());
  bool isChanged = patches.size() != _known.size();
  _known.resize(count);
  _hashes.resize(patches.size());
  for (std::size_t at = 0; at < count; ++at) {
    if (_known[at] == patches[at]) continue;
    _known[at] = patches[at];
    _hashes[at] = patches[at].Hash();
    isChanged = true;
  }
  for (std::size_t at = count; at < patches.size(); ++at) {
    _known.push_back(patches[at]);
    _hashes[at] = patches[at].Hash();
  }
  return isChanged;
}

void Compositor::Sort(const std::vector<Patch>& patches) {
  for (Cell& cell : _cells) {
    cell.Patches.clear();
    cell.Hash = 1;
  }
  for (std::uint32_t index = 0; index < patches.size(); ++index) {
    const Patch& patch = patches[index];
    const std::uint64_t hash = _hashes[index];
    const bool hides = patch.Hides();
    // Right and Bottom are exclusive: with cells 64 high, a patch ending at 64 stays in row 0.
    // Bounds must lie within the view, as the cell index isn't checked.
    const int lastRow = (patch.Bounds.Bottom - 1) / Raster::CellHeight,
              lastColumn = (patch.Bounds.Right - 1) / Raster::CellWidth;
    for (int row = patch.Bounds.Top / Raster::CellHeight; row <= lastRow; ++row) {
      for (int column = patch.Bounds.Left / Raster::CellWidth; column <= lastColumn; ++column) {
        Cell& cell = _cells[static_cast<std::size_t>(row * _columns + column)];
        const int left = column * Raster::CellWidth, top = row * Raster::CellHeight;
        // Dropping the covered patches also drops their hashes, so a change beneath this one
        // causes no redraw.
        if (hides &&
            patch.Bounds.Contains(PixelBox{left, top, left + Raster::CellWidth, top + Raster::CellHeight}.Intersect(
                {0, 0, _width, _height}))) {
          cell.Patches.clear();
          cell.Hash = 1;
        }
        cell.Patches.push_back(index);
        // The mix depends on drawing order but not on list positions, so a patch inserted
        // elsewhere leaves this cell alone.
        cell.Hash = (cell.Hash ^ hash) * 0x9E3779B97F4A7C15ull;
        cell.Hash ^= cell.Hash >> 32;
      }
    }
  }
}

}  // namespace Engine
