/*
 * Colours the points of a line by their index, not by distance, and draws it.
 */
#include "engine/ui/graphics/line.h"

namespace Engine {

void LinePath::Paint(Painter& painter, Color tint) {
  if (_points.size() < 2) return;
  for (std::size_t at = 0; at < _points.size(); ++at) {
    Color& color = _points[at].Color;
    color = tint;
    if (_colors.empty()) continue;
    // With 3 colours on 5 points, point 1 lands at 0.5, halfway between the first two. The last
    // point lands on the last colour, where next must be clamped.
    const float place = static_cast<float>(at * (_colors.size() - 1)) / static_cast<float>(_points.size() - 1);
    const std::size_t before = static_cast<std::size_t>(place), next = std::min(before + 1, _colors.size() - 1);
    color = Lerp(_colors[before], _colors[next], place - static_cast<float>(before)) * tint;
  }
  painter.DrawLine(_points);
}

}  // namespace Engine
