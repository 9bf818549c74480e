#pragma once

#include <vector>

#include "engine/draw/render/painter.h"
#include "engine/ui/canvas/graphic.h"
#include "engine/ui/canvas/stage.h"

namespace Engine {

/// A line through points, each with a width. Its colours are spread evenly from the first point to the last.
class LinePath {
 public:
  void Clear() { _points.clear(); }
  void Add(Vec2 position, float width) { _points.push_back({position, width, {}}); }
  std::size_t Count() const { return _points.size(); }
  void SetColors(std::vector<Color> colors) { _colors = std::move(colors); }
  void Paint(Painter& painter, Color tint);

 private:
  std::vector<LinePoint> _points;
  std::vector<Color> _colors;
};

/// A line on a canvas, in the units of its rectangle.
class UiLine : public Graphic {
 public:
  static void Describe(TypeBuilder<UiLine>& type) { type.Base<Graphic>(); }
  LinePath Path;
  void OnPaint(Painter& painter) override { Path.Paint(painter, Color * Tint); }
  bool Contains(Vec2) const override { return false; }
};

/// A line in the world.
class LineRenderer : public Renderer {
 public:
  static void Describe(TypeBuilder<LineRenderer>& type) { type.Base<Renderer>().Field("color", &LineRenderer::Color); }
  LinePath Path;
  Engine::Color Color;
  void OnPaint(Painter& painter) override { Path.Paint(painter, Color); }
};

}  // namespace Engine
