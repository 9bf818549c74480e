/*
 * Keeps the selected points in local space and rebuilds the whole path at each change. The open
 * end is drawn only after at least one point, so clearing the points removes it too.
 */
#include "game/board/wheel/line_drawer.h"

namespace Zelkin {

void LineDrawer::Describe(Engine::TypeBuilder<LineDrawer>& type) {
  type.Base<UiLine>().Field("width", &LineDrawer::_width);
}

void LineDrawer::AddPoint(Engine::Vec3 point) {
  _points.push_back(Transform().ToLocal(point).Flat());
  // The open end starts on the new point.
  UpdateInput(point);
}

// There must be a point to remove: pop_back on an empty vector is undefined.
void LineDrawer::RemoveLastPoint() {
  _points.pop_back();
  Redraw();
}

void LineDrawer::UpdateInput(Engine::Vec3 point) {
  _openEnd = Transform().ToLocal(point).Flat();
  Redraw();
}

void LineDrawer::Clear() {
  _points.clear();
  Redraw();
}

void LineDrawer::Redraw() {
  Path.Clear();
  for (const Engine::Vec2 point : _points) Path.Add(point, _width);
  if (!_points.empty()) Path.Add(_openEnd, _width);
}

}  // namespace Zelkin
