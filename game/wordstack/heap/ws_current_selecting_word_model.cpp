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

bool WSCurrentSelectingWordModel::IsValid(const Word& word, const TileList& letters) const {
  if (word.Root->LandedAt() > word.Begun - kGlance) return false;
  if (!word.Finger.IsLifted) return true;  // the player sees what is selected from now on
  const auto stoodStill = [&](const auto& tile) { return tile && tile->LandedAt() <= word.Begun; };
  // The end of the word may have gone, and what is left of it is another word.
  return std::ranges::all_of(letters, stoodStill) &&
         (!IsBeyond(word, letters) || std::ranges::all_of(word.Crossed, stoodStill));
}

}  // namespace Zelkin
