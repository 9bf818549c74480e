#pragma once

#include <string>
#include <vector>

#include "game/wordsearch/board/board_tile_view_model.h"
#include "game/wordsearch/rules/word_direction.h"

namespace Zelkin::WordSearch {

using TileViews = std::vector<Engine::Ref<BoardTileViewModel>>;

/// The selection in progress: the pressed tile, and its neighbours in one direction up to the one nearest to the finger.
class CurrentSelectingWordModel {
 public:
  /// The root first.
  const TileViews& Tiles() const { return _currentSelectedTiles; }
  /// Both are null while nothing is selected.
  BoardTileViewModel* RootTile() const { return Tiles().empty() ? nullptr : Tiles().front().Get(); }
  BoardTileViewModel* GetLastTile() const { return Tiles().empty() ? nullptr : Tiles().back().Get(); }
  WordDirection Direction() const { return _direction; }

  /// With "?" for hidden letters.
  std::string CurrentWord() const { return Spell(false); }
  std::string CurrentWordRevealHiddenChar() const { return Spell(true); }

  void StartConnectTile(BoardTileViewModel& tile);
  /// The finger is at a position in the world. Returns the last tile in that direction, at the edge of the grid.
  BoardTileViewModel& OnConnectingTiles(WordDirection direction, Engine::Vec2 finger);
  void OnFingerReleased(ConnectActionStatus status) { Shorten(0, status); }

 private:
  std::string Spell(bool revealHiddenChar) const;
  void Append(BoardTileViewModel& tile);
  void Shorten(std::size_t count, ConnectActionStatus status = ConnectActionStatus::WRONG_WORD);

  TileViews _currentSelectedTiles;
  WordDirection _direction = WordDirection::TOP;
};

}  // namespace Zelkin::WordSearch
