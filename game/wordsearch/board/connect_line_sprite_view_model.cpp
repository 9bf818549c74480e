/*
 * Sizes the bar's image to the length it is given, in proportion to the board's tiles.
 */
#include "game/wordsearch/board/connect_line_sprite_view_model.h"

#include "game/wordsearch/board/board_view_model.h"

namespace Zelkin::WordSearch {

void ConnectLineSpriteViewModel::Describe(Engine::TypeBuilder<ConnectLineSpriteViewModel>& type) {
  type.Base<ConnectLine>()
      .Field("lineImage", &ConnectLineSpriteViewModel::_lineImage)
      .Field("lineHeight", &ConnectLineSpriteViewModel::_lineHeight);
}

void ConnectLineSpriteViewModel::SetLineSize(float length) {
  const float scale = Board().GetTileScaleFactor();
  // Half the height is added at both ends. At scale 1 and height 95, a length of 326 gives a bar
  // 421 wide that starts at -47.5.
  const float height = _lineHeight * scale, cap = height / 2;
  _lineImage->Radius = cap;
  _lineImage->PixelsPerUnitMultiplier = DEFAULT_LINE_PPU_MULTIPLIER / scale;
  _lineImage->RectTransform().SetSize({length + 2 * cap, height});
  _lineImage->Transform().SetLocalPosition({-cap, 0});
}

}  // namespace Zelkin::WordSearch
