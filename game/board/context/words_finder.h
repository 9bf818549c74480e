#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/model/words/word_data.h"

namespace Zelkin {

using TileRun = std::vector<Tile*>;
using WordCondition = std::function<bool(const TileRun& tiles)>;

/// Exactly so many of its letters are not revealed.
WordCondition WordConditionMissingLetters(int count);
/// Each of its letters is revealed, or about to be.
WordCondition WordConditionCompletedOrCompleting();

/// Reads words from the tile grid: any line of two or more letters counts, wanted or not. Across comes before down.
class WordsFinder {
 public:
  explicit WordsFinder(const TileGrid& tileBoard) : _tileBoard(tileBoard) {}

  std::vector<TileRun> GetTiledWords(BoardPosition position) const;
  BoardPosition GetStartingPositionForWord(BoardPosition position, WordData::WordDirection direction) const;

  std::vector<std::string> GetWordsForTile(BoardPosition position, const WordCondition& condition = {}) const;
  std::vector<std::string> GetWordsForTile(const Tile& tile, const WordCondition& condition = {}) const;
  std::vector<std::string> GetCompletedWordsForTile(const Tile& tile) const {
    return GetWordsForTile(tile, WordConditionMissingLetters(0));
  }
  std::vector<std::string> GetCompletedOrCompletingWordsForTile(const Tile& tile) const {
    return GetWordsForTile(tile, WordConditionCompletedOrCompleting());
  }

  /// Null for an empty cell, and outside the grid.
  Tile* TileAt(BoardPosition position) const;

 private:
  const TileGrid& _tileBoard;
};

}  // namespace Zelkin
