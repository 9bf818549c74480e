/*
 * Draws the line as a path of two points, with a width that follows the tiles and colours from a
 * part of the shared palette.
 */
#include "game/wordsearch/board/connect_line_view_model.h"

#include "game/wordsearch/board/board_view_model.h"

namespace Zelkin::WordSearch {

void ConnectLineViewModel::Describe(Engine::TypeBuilder<ConnectLineViewModel>& type) {
  type.Base<ConnectLine>().Field("lineRenderer", &ConnectLineViewModel::_lineRenderer);
}

Engine::Color ConnectLineViewModel::ColorOf(int index) const {
  // Index 5 takes palette entry 7, and index 7 wraps to entry 0.
  static constexpr int kBarColors[] = {0, 2, 3, 4, 5, 7, 8};
  return GetConnectingLineColor(kBarColors[static_cast<std::size_t>(index) % std::size(kBarColors)]);
}

void ConnectLineViewModel::SetLineSize(float length) {
  const float lineWidth = static_cast<float>(Board().GetTileWidth()) * 0.59f / 160;  // in units of the world
  // Dividing by the world scale cancels the object's own scaling: 0.59 at scale 0.5 becomes 1.18.
  const float localWidth = lineWidth / Transform().WorldScale().X;
  _lineRenderer->Path.Clear();
  _lineRenderer->Path.Add({0, 0}, localWidth);
  _lineRenderer->Path.Add({length, 0}, localWidth);
}

}  // namespace Zelkin::WordSearch
