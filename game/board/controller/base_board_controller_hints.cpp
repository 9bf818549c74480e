/*
 * Chooses a hidden letter for a hint without a flying letter, and settles what follows when any
 * hinted tile shows its letter. GiveHintTile and HintOneOf group the tiles by letter position,
 * draw one and pass it to RevealTileAndCheckWords, where the flying hints end too.
 */
#include <algorithm>

#include "game/board/controller/base_board_controller.h"

namespace Zelkin {

// A tile gets in only if every registered handler allows it. Early groups can stay empty: if only
// letter 2 of one word is allowed, the result has three groups and the first two are empty. When
// nothing is allowed the result itself is empty, which HintTiles relies on.
BaseBoardController::TileGroups BaseBoardController::HiddenTileGroups(const std::vector<const WordData*>& words) const {
  TileGroups groups;
  for (const WordData* word : words) {
    const std::vector<Tile*> tiles = GetWordTiles(*word);
    for (std::size_t letter = 0; letter < tiles.size(); ++letter) {
      const auto allows = [&](const RevealTileHandler* handler) {
        return handler->CanUsePowerUpSelectOnTile(*tiles[letter]);
      };
      if (!std::ranges::all_of(_revealTileHandlers, allows)) continue;
      groups.resize(std::max(groups.size(), letter + 1));
      groups[letter].push_back(tiles[letter]);
    }
  }
  return groups;
}

bool BaseBoardController::GiveHintTile() {
  return _isPlaying && HintOneOf(GetRemainingWordsToFind());
}

bool BaseBoardController::HintOneOf(const std::vector<const WordData*>& words) {
  Tile* tile = DrawHintTile(HiddenTileGroups(words));
  if (tile) RevealTileAndCheckWords(*tile, HintAction::HintAndReveal);
  return tile != nullptr;
}

// A single handler that answers BLOCKED stops the reveal before the tile changes.
bool BaseBoardController::TryRevealTile(Tile& tile) {
  for (RevealTileHandler* handler : _revealTileHandlers) {
    if (handler->IsTryingToRevealTile(tile) == IsTryingToRevealTileResult::BLOCKED) return false;
  }
  RevealTileAndCheckWords(tile, HintAction::HintAndReveal);
  return true;
}

void BaseBoardController::RevealTileAndCheckWords(Tile& tile, HintAction action) {
  tile.RevealLetter(true);
  tile.DoRevealScaleAnimation(0);
  if (action == HintAction::HintAndReveal) {
    // Gathered before any is completed, so that OnPowerupCompleteWords hears of all of them first.
    std::vector<std::string> words;
    for (const WordData* word : GetRemainingWordsToFind()) {
      if (std::ranges::count(GetWordTiles(*word), &tile) > 0 && IsShown(*word)) words.push_back(word->Word);
    }
    OnPowerupCompleteWords(words, tile);
    for (const std::string& word : words) CompleteWord(word);
    Collectibles.CheckCollectiblesOnWordCompleted();
  }
  OnTileRevealed.Raise();
  SaveProgress();
}

}  // namespace Zelkin
