#include "game/wordstack/heap/ws_current_selecting_word_model.h"

#include <algorithm>

#include "game/board/input/tracing_pointer.h"
#include "game/wordstack/heap/ws_letter_board_view_model.h"
#include "game/wordstack/heap/ws_letter_tile_view_model.h"

namespace Zelkin {

using Engine::Vec2;
using Engine::Vec2Int;

WSLetterTileViewModel* WSCurrentSelectingWordModel::RootTile() const {
  return IsConnectingWord() ? _currentSelectedTiles.front().Get() : nullptr;
}

WSLetterTileViewModel* WSCurrentSelectingWordModel::GetLastTile() const {
  return IsConnectingWord() ? _currentSelectedTiles.back().Get() : nullptr;
}

std::string WSCurrentSelectingWordModel::CurrentWord() const {
  std::u16string word;
  for (const auto& tile : _currentSelectedTiles) word += tile->Letter();
  return Engine::ToUtf8(word);
}

std::vector<Vec2Int> WSCurrentSelectingWordModel::GetCurrentSelectedTilesPos() const {
  std::vector<Vec2Int> cells;
  for (const auto& tile : _currentSelectedTiles) cells.push_back(tile->Pos());
  return cells;
}

void WSCurrentSelectingWordModel::StartConnectTile(WSLetterTileViewModel& startTile) {
  _currentSelectedTiles = {&startTile};
  startTile.OnSelected(1);
}

void WSCurrentSelectingWordModel::DoUpdate(Vec2 fingerPosition) {
  const Vec2 start = RootTile()->Transform().Position().Flat();
  OnConnectingTiles(GetDirectionByAngle(TracingPointer::Bearing(start, fingerPosition)), fingerPosition);
}

void WSCurrentSelectingWordModel::OnFingerReleased(ConnectActionStatus actionStatus) {
  for (const auto& tile : std::exchange(_currentSelectedTiles, {})) {
    if (tile) tile->OnDeselected(actionStatus);
  }
}

auto WSCurrentSelectingWordModel::GetDirectionByAngle(float angle) -> WordDirection {
  return static_cast<WordDirection>(static_cast<int>((angle + 45) / 90) % 4);
}

Vec2Int WSCurrentSelectingWordModel::GetCharPasFactorBaseOnWordDirection(WordDirection direction) {
  constexpr Vec2Int kSteps[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
  return kSteps[static_cast<int>(direction)];
}

void WSCurrentSelectingWordModel::OnConnectingTiles(WordDirection direction, Vec2 fingerPosition) {
  if (std::exchange(_direction, direction) != direction) ShortenTo(1);
  std::vector<WSLetterTileViewModel*>& run = _allPossibleTileFromDirection;
  GetTilesByDirection(direction, run);
  std::size_t length = 1;
  if (run.size() > 1) {
    const auto place = [&](int index) { return run[index]->Transform().Position().Flat(); };
    length = std::min(run.size(), length + TracingPointer::NearestLetter(fingerPosition, place(0), place(1)));
  }

  ShortenTo(length);
  while (_currentSelectedTiles.size() < length) {
    _currentSelectedTiles.emplace_back(run[_currentSelectedTiles.size()]);
    GetLastTile()->OnSelected(static_cast<int>(_currentSelectedTiles.size()));
  }
}

void WSCurrentSelectingWordModel::ShortenTo(std::size_t length) {
  for (; _currentSelectedTiles.size() > length; _currentSelectedTiles.pop_back())
    GetLastTile()->OnDeselectedWithSound();
}

void WSCurrentSelectingWordModel::GetTilesByDirection(WordDirection direction,
                                                      std::vector<WSLetterTileViewModel*>& run) const {
  const Vec2Int step = GetCharPasFactorBaseOnWordDirection(direction);
  run.clear();
  for (auto* tile = RootTile(); tile; tile = _letterBoardViewModel.GetWSLetterTileViewModelByPos(tile->Pos() + step)) {
    run.push_back(tile);
  }
}

}  // namespace Zelkin
