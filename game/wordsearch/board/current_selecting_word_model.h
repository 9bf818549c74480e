#pragma once

#include <string>

#include "game/ui/tracing/letter_tracer.h"
#include "game/wordsearch/board/board_tile_view_model.h"
#include "game/wordsearch/rules/word_direction.h"

namespace Zelkin::WordSearch {

using TileViews = LetterTracer<BoardTileViewModel>::TileList;

/// The word that is traced on the grid, in one of eight directions.
class CurrentSelectingWordModel final : public LetterTracer<BoardTileViewModel> {
 public:
  explicit CurrentSelectingWordModel(const BoardViewModel& board) : _boardViewModel(board) {}

  /// Where the selected word lies.
  WordSearch::Placement Placement() const;
  /// With "?" for hidden letters.
  std::string CurrentWord() const { return Spell(false); }
  std::string CurrentWordRevealHiddenChar() const { return Spell(true); }

 private:
  BoardTileViewModel* TileAt(Engine::Vec2Int cell) const override;
  Engine::Vec2Int StepTowards(float bearing) const override {
    return GetCharPasFactorBaseOnWordDirection(GetDirectionByAngle(bearing));
  }
  std::string Spell(bool revealHiddenChar) const;

  const BoardViewModel& _boardViewModel;
};

}  // namespace Zelkin::WordSearch
