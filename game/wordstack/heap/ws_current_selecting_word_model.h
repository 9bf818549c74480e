#pragma once

#include <string>

#include "game/ui/tracing/letter_tracer.h"
#include "game/wordstack/heap/ws_letter_tile_view_model.h"

namespace Zelkin {

class WSLetterBoardViewModel;

/// The word that is traced on the heap, in one of four directions. One that was begun while letters fell counts if its
/// own stood still.
class WSCurrentSelectingWordModel final : public LetterTracer<WSLetterTileViewModel> {
 public:
  enum class WordDirection { TOP = 0, RIGHT = 1, BOTTOM = 2, LEFT = 3 };

  explicit WSCurrentSelectingWordModel(const WSLetterBoardViewModel& board) : _letterBoardViewModel(board) {}

  /// Both in selection order.
  std::string CurrentWord() const;
  std::vector<Engine::Vec2Int> GetCurrentSelectedTilesPos() const;

  /// Degrees clockwise from straight up; each direction has the 90 around it.
  static WordDirection GetDirectionByAngle(float angle);
  static Engine::Vec2Int GetCharPasFactorBaseOnWordDirection(WordDirection direction);

 private:
  WSLetterTileViewModel* TileAt(Engine::Vec2Int cell) const override;
  Engine::Vec2Int StepTowards(float bearing) const override {
    return GetCharPasFactorBaseOnWordDirection(GetDirectionByAngle(bearing));
  }
  bool IsValid(const Word& word, const TileList& letters) const override;

  const WSLetterBoardViewModel& _letterBoardViewModel;
};

}  // namespace Zelkin
