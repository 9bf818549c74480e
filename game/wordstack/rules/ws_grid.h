#pragma once

#include <vector>

#include "engine/math/vec2_int.h"

namespace Zelkin {

/// The cells of a heap: X counts columns from the left, Y rows from the floor. An empty cell converts to false.
template <class Cell>
class WSGrid {
 public:
  WSGrid() = default;
  WSGrid(int width, int height) : _width(width), _height(height), _cells(static_cast<std::size_t>(width * height)) {}

  int Width() const { return _width; }
  int Height() const { return _height; }
  bool Contains(Engine::Vec2Int cell) const {
    return cell.X >= 0 && cell.Y >= 0 && cell.X < _width && cell.Y < _height;
  }
  /// False outside the grid too.
  bool Has(Engine::Vec2Int cell) const { return Contains(cell) && static_cast<bool>((*this)[cell]); }

  Cell& operator[](Engine::Vec2Int cell) { return _cells[cell.X * _height + cell.Y]; }
  const Cell& operator[](Engine::Vec2Int cell) const { return _cells[cell.X * _height + cell.Y]; }

  /// The cells that hold something: column by column from the left, each from the floor up.
  std::vector<Engine::Vec2Int> Occupied() const {
    std::vector<Engine::Vec2Int> cells;
    for (int x = 0; x < _width; ++x) {
      for (int y = 0; y < _height; ++y) {
        if ((*this)[{x, y}]) cells.push_back({x, y});
      }
    }
    return cells;
  }

 private:
  int _width = 0, _height = 0;
  std::vector<Cell> _cells;
};

}  // namespace Zelkin
