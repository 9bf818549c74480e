/*
 * Shows the heap of letters and plays the changes that the rules make to it. Init builds a tile
 * for each letter and drops them in; changes arriving through OnLetterBoardChange wait in a queue
 * and are played one at a time. _state guards that queue: an action starts from SWAPPABLE, and
 * Play returns there through ProcessPuzzleActions until a win or a loss ends the chain. _tiles
 * maps cells to tiles, with row 0 at the bottom, and is updated before tiles fall or shuffle, so
 * lookups by cell already give the new places.
 */
#include "game/wordstack/heap/ws_letter_board_view_model.h"

#include <algorithm>

#include "engine/ui/canvas/canvas.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/motion/ui_tweens.h"
#include "framework/assets/textures/texture_load_manager.h"
#include "framework/core/services/services.h"
#include "framework/util/log/log.h"
#include "game/features/themes/player_tile_reward_provider.h"
#include "game/model/config/tile_config.h"
#include "game/ui/tutorial/hand/tutorial_highlight_tile.h"
#include "game/wordstack/heap/ws_letter_tile_view_model.h"
#include "game/wordstack/rules/word_stack_game_manager.h"
#include "game/wordstack/rules/ws_board_generator.h"

namespace Zelkin {

using Engine::Routine;
using Engine::Vec2Int;

namespace {

struct SkinFace {
  WSLetterTileViewModel::State State;
  std::string Bundle;
};

/// One after another, since an image takes one request at a time. All tiles share each sprite.
void LoadFaces(Engine::Image& cache, std::vector<SkinFace> faces, WSLetterBoardViewModel::Tiles tiles) {
  static constexpr Engine::Rect kFaceInPicture{0, 0, 152, 166};
  if (faces.empty()) return;
  // The lists are captured by value because the load may finish after this call has returned.
  const auto onLoaded = [&cache, faces, tiles] {
    const auto sprite = std::make_shared<Engine::Sprite>(cache.Sprite->Picture, kFaceInPicture);
    for (const auto& tile : tiles) {
      // A tile may have been destroyed while the picture loaded.
      if (tile) tile->SetFace(faces.front().State, sprite);
    }
    LoadFaces(cache, {faces.begin() + 1, faces.end()}, tiles);
  };
  Veltrane::TextureLoadManager::LoadTexture(faces.front().Bundle, cache, {.OnSuccess = Engine::Tied(&cache, onLoaded)});
}

}  // namespace

void WSLetterBoardViewModel::Describe(Engine::TypeBuilder<WSLetterBoardViewModel>& type) {
  using Self = WSLetterBoardViewModel;
  type.Base<UiComponent>()
      .Field("boardGrid", &Self::_boardGrid)
      .Field("letterTile", &Self::_letterTileTemplate)
      .Field("canvasGroup", &Self::_canvasGroup)
      .Field("cacheImage", &Self::_cacheImage)
      .Field("topPadding", &Self::GRID_TOP_PADDING)
      .Field("bottomPadding", &Self::GRID_BOTTOM_PADDING)
      .Field("maxScale", &Self::_maxScale);
}

void WSLetterBoardViewModel::Init(WordStackGameManager& rules, Listeners listeners) {
  _wordStackGameManager = &rules;
  _listeners = std::move(listeners);
  // Stops running animations and empties the queue first, so nothing of the former level plays on
  // the new tiles.
  CleanUpBoard();
  BuildTiles(rules.LetterBoardManager().LetterList());
  PlayAnimDropDownGemsOnStart();
}

void WSLetterBoardViewModel::BuildTiles(const WSLetterGrid& letters) {
  const int width = letters.Width(), height = letters.Height();
  _tiles = {width, height};
  // Space for a taller heap after a shuffle is reserved from the start, so the tiles need not
  // shrink for it; a heap already at the maximum gets none.
  const bool canGrow = height < WSBoardGenerator::MAX_BOARD_HEIGHT;
  _room = {width, height + (canGrow ? WSLetterBoardManager::EXTRA_HEIGHT_FOR_SHUFFLE : 0)};
  OnSafeAreaUpdate();

  // A tile is drawn over the one below it, on which its shadow falls.
  for (const Vec2Int cell : letters.Occupied()) {
    _tiles[cell] = &Engine::Instantiate(*_letterTileTemplate, _boardGrid.Get());
    _tiles[cell]->Init(letters[cell], cell, *this);
  }

  const auto skin = Veltrane::Services::Get().Resolve<PlayerTileRewardProvider>()->EquippingThemeConfig();
  if (!skin) return;
  using enum WSLetterTileViewModel::State;
  LoadFaces(*_cacheImage,
            {{NORMAL, skin->Tile_bundle_unselected},
             {SELECTING, skin->Tile_bundle_selected},
             {HINTED, skin->Tile_bundle_hint}},
            GetListLettersByPos(letters.Occupied()));
}

void WSLetterBoardViewModel::CleanUpBoard() {
  StopAllCoroutines();
  for (const Vec2Int cell : _tiles.Occupied()) _tiles[cell]->DestroyMe();
  _tiles = {};
  _puzzleActionModels.clear();
  // NONE holds back changes until the entrance has ended.
  _state = PuzzleBoardState::NONE;
}

void WSLetterBoardViewModel::OnSafeAreaUpdate() {
  // No board was built yet, and the scale below would divide by zero.
  if (_room.X == 0) return;
  const Engine::Vec2 needed{static_cast<float>(_room.X) * TILE_WIDTH, static_cast<float>(_room.Y) * TILE_HEIGHT};
  const Engine::Vec2 free =
      RectTransform().Size() - Engine::Vec2{GRID_WIDTH_PADDING, GRID_TOP_PADDING + GRID_BOTTOM_PADDING};
  // The tighter direction sets the scale: 900 by 1000 free for 1200 by 1250 needed gives 0.75, not
  // 0.8. _maxScale keeps small heaps from growing too large.
  const float scale = std::min({free.X / needed.X, free.Y / needed.Y, _maxScale});
  _boardGrid->SetSize(needed);
  _boardGrid->SetAnchoredPosition({0, GRID_BOTTOM_PADDING});
  _boardGrid->SetLocalScale({scale, scale, scale});
}

Engine::Vec2 WSLetterBoardViewModel::GetTileLocalPosition(Vec2Int cell) const {
  // Columns are centred and rows grow upwards: with 5 columns, column 0 lies 2 tile widths to the
  // left, and the middle of row 0 is half a tile up.
  return {(static_cast<float>(cell.X) - static_cast<float>(_tiles.Width() - 1) / 2) * TILE_WIDTH,
          (static_cast<float>(cell.Y) + 0.5f) * TILE_HEIGHT};
}

// Half the difference between the empty columns at the two ends of the bottom row. In a row of 7
// with columns 0 to 3 filled, left is 0 and right is 3, so the shift is 3 / 2 = 1. More space on
// the left gives 0, and so does an empty bottom row.
int WSLetterBoardViewModel::ComputeShift() const {
  const int width = _tiles.Width();
  int left = 0, right = 0;
  while (left < width && !_tiles.Has({left, 0})) ++left;
  while (right < width && !_tiles.Has({width - 1 - right, 0})) ++right;
  return std::max(0, (right - left) / 2);
}

void WSLetterBoardViewModel::TransitionIn() {
  Engine::FadeTo(*_canvasGroup, 1, 0.2f);
}

void WSLetterBoardViewModel::TransitionOut() {
  // Holds back further actions during the fade, after which CleanUpBoard empties the board.
  _state = PuzzleBoardState::WIN;
  for (const Vec2Int cell : _tiles.Occupied()) _tiles[cell]->TransitionOut();
  Engine::FadeTo(*_canvasGroup, 0, 0.5f).OnComplete(Engine::Method<&WSLetterBoardViewModel::CleanUpBoard>(this));
}

WSLetterTileViewModel* WSLetterBoardViewModel::GetWSLetterTileViewModelByPos(Vec2Int cell) const {
  return _tiles.Contains(cell) ? _tiles[cell].Get() : nullptr;
}

auto WSLetterBoardViewModel::GetListLettersByPos(const std::vector<Vec2Int>& positions) const -> Tiles {
  Tiles tiles;
  for (const Vec2Int cell : positions) {
    // Empty cells are skipped, so the result can be shorter than the positions.
    if (_tiles.Has(cell)) tiles.push_back(_tiles[cell]);
  }
  return tiles;
}

WSLetterGrid WSLetterBoardViewModel::Letters() const {
  WSLetterGrid letters(_tiles.Width(), _tiles.Height());
  for (const Vec2Int cell : _tiles.Occupied()) letters[cell] = _tiles[cell]->LetterModel();
  return letters;
}

void WSLetterBoardViewModel::PrintBoard() const {
  LogD(DescribeBoard(Letters()));
}

void WSLetterBoardViewModel::HighlightTutorialWord(const WSSearchWordInfoModel& word) {
  for (const auto& former : std::exchange(_highlights, {})) {
    if (former) former->DestroyMe();
  }
  for (const auto& tile : GetListLettersByPos(word.Positions)) {
    _highlights.emplace_back(&tile->Host().AddComponent<TutorialHighlightTile>())->Init(0);
  }
}

std::vector<Engine::Vec3> WSLetterBoardViewModel::CreatePath(Engine::Vec3 from, Engine::Vec3 to, float height) {
  // Bends the path sideways, to the right if it leads right and else to the left. The curve goes
  // only half as far out as this control point, so a height of 40 shifts its middle by 20.
  const Engine::Vec3 control = Lerp(from, to, 0.5f) + Engine::Vec3{from.X < to.X ? height : -height, 0, 0};
  std::vector<Engine::Vec3> points;
  for (int step = 0; step < 9; ++step) {
    const float share = static_cast<float>(step) / 10;
    points.push_back(Lerp(Lerp(from, control, share), Lerp(control, to, share), share));
  }
  points.push_back(to);
  return points;
}

void WSLetterBoardViewModel::OnLetterBoardChange(WSPuzzleActions actions) {
  std::ranges::move(actions, std::back_inserter(_puzzleActionModels));
  // In other states the action waits in the queue until the running one calls ProcessPuzzleActions
  // at its end.
  if (_state == PuzzleBoardState::SWAPPABLE) ProcessPuzzleActions();
}

bool WSLetterBoardViewModel::IsShuffling() const {
  const auto isShuffle = [](const WSPuzzleActionModel& action) { return action.Type == PuzzleActionType::SHUFFLE; };
  return _state == PuzzleBoardState::SHUFFLE || std::ranges::any_of(_puzzleActionModels, isShuffle);
}

void WSLetterBoardViewModel::ProcessPuzzleActions() {
  _state = PuzzleBoardState::SWAPPABLE;
  if (_puzzleActionModels.empty()) return;
  WSPuzzleActionModel action = std::move(_puzzleActionModels.front());
  _puzzleActionModels.pop_front();
  StartCoroutine(Play(std::move(action)));
}

Routine WSLetterBoardViewModel::Play(WSPuzzleActionModel action) {
  switch (action.Type) {
    case PuzzleActionType::DESTROY_LETTER:
      _state = PuzzleBoardState::DESTROY_GEMS;
      co_yield DestroyGems(std::move(action));
      break;
    case PuzzleActionType::LETTER_DROP_DOWN:
      _state = PuzzleBoardState::GEM_DROP_DOWN;
      co_yield DropGems(std::move(action.SwapGems));
      break;
    case PuzzleActionType::SHUFFLE:
      _state = PuzzleBoardState::SHUFFLE;
      co_yield ShuffleGems(std::move(action));
      break;
    case PuzzleActionType::HINT:
      _state = PuzzleBoardState::HINT;
      if (_tiles.Has(action.HintedLetter)) _tiles[action.HintedLetter]->ShowHint();
      break;
    case PuzzleActionType::BOLT:
      _state = PuzzleBoardState::HINT;
      _listeners.OnBolt(action.BoltWords);
      break;
    case PuzzleActionType::WIN:
      _state = PuzzleBoardState::WIN;
      co_yield Routine::Seconds{1};
      _listeners.OnLevelWin();
      // Skips ProcessPuzzleActions, so the state stays WIN and later actions stay queued.
      co_return;
    case PuzzleActionType::LOSE:
      _state = PuzzleBoardState::LOSE;
      co_return;
  }
  // Goes on with the next queued action, or leaves the board ready when there is none.
  ProcessPuzzleActions();
}

void WSLetterBoardViewModel::PlayAnimDropDownGemsOnStart() {
  StartCoroutine(DropDownGemsOnStart());
}

Routine WSLetterBoardViewModel::DropDownGemsOnStart() {
  TransitionIn();
  _shift = ComputeShift();
  std::vector<Routine> entrances;
  for (const Vec2Int cell : _tiles.Occupied()) {
    entrances.push_back(_tiles[cell]->DropDownOnStartup(_shift, _tiles.Width()));
  }
  co_yield MoveTiles(std::move(entrances));
  _state = PuzzleBoardState::SWAPPABLE;
  _listeners.OnBoardTransitionInComplete();
  if (_state == PuzzleBoardState::SWAPPABLE) ProcessPuzzleActions();  // else a boost plays already
}

Routine WSLetterBoardViewModel::DestroyGems(WSPuzzleActionModel action) {
  const Tiles tiles = GetListLettersByPos(action.Gems);
  // Told before the tiles go, since the listener may still need them for its own animation.
  _listeners.OnDestroyLetterStart(action.Words, tiles);
  for (const auto& tile : tiles) {
    _tiles[tile->Pos()] = nullptr;
    tile->DestroyMe();
  }
  co_yield Routine::Seconds{0.2f};
}

Routine WSLetterBoardViewModel::DropGems(std::vector<WSMove> moves) {
  // Old places are all cleared before a new one is filled. If the tile in row 3 falls to 2 and the
  // one in row 2 falls to 1, clearing row 2 after filling it would lose a tile.
  const auto before = _tiles;
  for (const WSMove& move : moves) _tiles[move.From] = nullptr;
  for (const WSMove& move : moves) _tiles[move.To] = before[move.From];
  _shift = ComputeShift();

  std::vector<Routine> falls;
  // Tiles that stay in their cell take part too, because the shift may have changed for the whole
  // heap.
  for (const Vec2Int cell : _tiles.Occupied()) falls.push_back(_tiles[cell]->DropDown(cell, _shift));
  co_yield MoveTiles(std::move(falls));
}

Routine WSLetterBoardViewModel::ShuffleGems(WSPuzzleActionModel action) {
  if (action.SwapGems.empty()) co_return;
  auto before = _tiles;
  _tiles = {action.BoardSize.X, action.BoardSize.Y};
  // Moved tiles leave null behind, so what remains in the old grid has no place in the new one and
  // is destroyed.
  for (const WSMove& move : action.SwapGems) _tiles[move.To] = std::exchange(before[move.From], nullptr);
  for (const Vec2Int cell : before.Occupied()) before[cell]->DestroyMe();
  _shift = 0;
  _room = {std::max(_room.X, _tiles.Width()), std::max(_room.Y, _tiles.Height())};  // grows only for words laid in rows
  OnSafeAreaUpdate();

  std::vector<Routine> moves;
  for (const Vec2Int cell : _tiles.Occupied()) {
    _tiles[cell]->ClearHint();
    // Restores the drawing order for the new cells, as BuildTiles set it up for the first ones.
    _tiles[cell]->Transform().SetAsLastSibling();
    moves.push_back(_tiles[cell]->MoveTo(cell));
  }
  co_yield MoveTiles(std::move(moves));
}

Routine WSLetterBoardViewModel::MoveTiles(std::vector<Routine> moves) {
  // All moves start together, and the caller goes on only when the last has ended.
  for (const Routine& move : moves) StartCoroutine(move);
  while (!std::ranges::all_of(moves, &Routine::IsDone)) co_yield Routine::NextFrame{};
}

}  // namespace Zelkin
