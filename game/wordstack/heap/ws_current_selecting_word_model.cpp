#include "game/wordstack/heap/ws_current_selecting_word_model.h"

#include "game/wordstack/heap/ws_letter_board_view_model.h"

namespace Zelkin {

using Engine::Vec2Int;

namespace {
constexpr double kGlance = 0.1;  // seconds; who presses a letter sooner after it landed has aimed at another
}

std::string WSCurrentSelectingWordModel::CurrentWord() const {
  std::u16string word;
  for (const auto& tile : Tiles()) word += tile->Letter();
  return Engine::ToUtf8(word);
}

std::vector<Vec2Int> WSCurrentSelectingWordModel::GetCurrentSelectedTilesPos() const {
  std::vector<Vec2Int> cells;
  for (const auto& tile : Tiles()) cells.push_back(tile->Pos());
  return cells;
}

auto WSCurrentSelectingWordModel::GetDirectionByAngle(float angle) -> WordDirection {
  return static_cast<WordDirection>(static_cast<int>((angle + 45) / 90) % 4);
}

Vec2Int WSCurrentSelectingWordModel::GetCharPasFactorBaseOnWordDirection(WordDirection direction) {
  constexpr Vec2Int kSteps[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
  return kSteps[static_cast<int>(direction)];
}

WSLetterTileViewModel* WSCurrentSelectingWordModel::TileAt(Vec2Int cell) const {
  return _letterBoardViewModel.GetWSLetterTileViewModelByPos(cell);
}

bool WSCurrentSelectingWordModel::IsValid(const TileList& word, double begun, bool isLifted) const {
  if (word.front()->LandedAt() > begun - kGlance) return false;
  // A finger that is still down sees what it selects from now on.
  return !isLifted || std::ranges::all_of(word, [&](const auto& tile) { return tile->LandedAt() <= begun; });
}

}  // namespace Zelkin
