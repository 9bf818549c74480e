/*
 * Reads the traced tiles as a placement and as text, and finds tiles through the board.
 */
#include "game/wordsearch/board/current_selecting_word_model.h"

#include "game/wordsearch/board/board_view_model.h"

namespace Zelkin::WordSearch {

Placement CurrentSelectingWordModel::Placement() const {
  const Engine::Vec2Int root = RootTile()->Pos();
  // Needs a selection with a root. TOP stands in when the two tiles give no direction, so a
  // placement comes back even then.
  return {root, DirectionBetween(root, GetLastTile()->Pos()).value_or(WordDirection::TOP)};
}

std::string CurrentSelectingWordModel::Spell(bool revealHiddenChar) const {
  std::u16string letters;
  for (const auto& tile : Tiles()) letters += tile->BoardTileModel().GetCharacter(revealHiddenChar);
  return Engine::ToUtf8(letters);
}

BoardTileViewModel* CurrentSelectingWordModel::TileAt(Engine::Vec2Int cell) const {
  return _boardViewModel.GetBoardTileViewModelByPos(cell);
}

}  // namespace Zelkin::WordSearch
