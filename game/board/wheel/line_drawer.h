#pragma once

#include <vector>

#include "engine/ui/graphics/line.h"

namespace Zelkin {

/// The line through the selected letters and on to the finger. Points are in the world.
class LineDrawer final : public Engine::UiLine {
 public:
  static void Describe(Engine::TypeBuilder<LineDrawer>& type);

  void AddPoint(Engine::Vec3 point);
  void RemoveLastPoint();
  /// Moves the open end.
  void UpdateInput(Engine::Vec3 point);
  void Clear();

 private:
  void Redraw();

  float _width = 24;
  std::vector<Engine::Vec2> _points;
  Engine::Vec2 _openEnd;
};

}  // namespace Zelkin
