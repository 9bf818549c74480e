#pragma once

#include "engine/ui/graphics/line.h"
#include "game/wordsearch/board/connect_line.h"

namespace Zelkin::WordSearch {

/// The line as two points of a line renderer, in seven colours; the template "search/line_renderer". A board may name
/// it in place of the bar. It is sorted against whole canvases, so it cannot lie between the board and its letters.
class ConnectLineViewModel final : public ConnectLine {
 public:
  static void Describe(Engine::TypeBuilder<ConnectLineViewModel>& type);

  Engine::Color LineColor() const override { return _lineRenderer->Color; }

 protected:
  Engine::Color ColorOf(int index) const override;
  void SetLineColor(Engine::Color color) override { _lineRenderer->Color = color; }
  void SetLineSize(float length) override;

 private:
  Engine::Ref<Engine::LineRenderer> _lineRenderer;
};

}  // namespace Zelkin::WordSearch
