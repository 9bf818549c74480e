/*
 * Lays out the tiles of a level's board and runs its entrance, its exit, the lines over found
 * words and the tutorial hint. Init takes the model that nearly everything else reads, fits the
 * tiles to the space, and starts the entrance, which draws the lines of words found earlier once
 * the letters have begun to show. The tiles stand in the same order as the model's, which is how a
 * cell leads to its tile. A later change of size only scales the finished layout.
 */
#include "game/wordsearch/board/board_view_model.h"

#include "engine/input/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/layout_group.h"
#include "engine/ui/motion/ui_tweens.h"
#include "game/model/words/word_search_utils.h"
#include "game/ui/tutorial/hand/gui_tutorial_hand_controller.h"
#include "game/wordsearch/board/connect_line.h"
#include "game/wordsearch/rules/base_game_play_model.h"

namespace Zelkin::WordSearch {

using Engine::Routine;

void BoardViewModel::Describe(Engine::TypeBuilder<BoardViewModel>& type) {
  using Self = BoardViewModel;
  type.Base<Engine::UiComponent>()
      .Field("boardTilePrefab", &Self::_boardTilePrefab)
      .Field("connectLineSpritePrefab", &Self::_connectLineSpritePrefab)
      .Field("connectLineSpriteTutorialPrefab", &Self::_connectLineSpriteTutorialPrefab)
      .Field("tutorialHandGo", &Self::_tutorialHandGo)
      .Field("wrapperCanvasGroup", &Self::_wrapperCanvasGroup)
      .Field("grid", &Self::_grid)
      .Field("lineLayer", &Self::_lineLayer)
      .Field("flightLayer", &Self::_flightLayer)
      .Field("boardMaxHeight", &Self::BOARD_MAX_HEIGHT)
      .Field("backgroundInDuration", &Self::_backgroundInDuration);
}

void BoardViewModel::Init(std::shared_ptr<BaseGamePlayModel> gamePlayModel) {
  _gamePlayModel = std::move(gamePlayModel);
  // Counted now, because words found during the entrance add to the model's list before
  // InitSolvedWordLines runs.
  _restoredWordCount = FoundWordCount();
  _takesInput = true;
  StopWordHintForTutorial();
  for (const auto& line : std::exchange(_solvedConnectLineViewModels, {})) line->DestroyMe();
  LayOutTiles();
  StopAllCoroutines();  // the level may begin anew in the middle of its entrance
  StartCoroutine(TransitionIn());
}

void BoardViewModel::OnGameEnd() {
  _currentSelectingWordModel.Cancel();
  _takesInput = false;
}

// Layout

float BoardViewModel::GetBoardMaxWidth() const {
  return RectTransform().Width() - BOARD_SCREEN_PADDING;
}

float BoardViewModel::GetBoardMaxHeight() const {
  // The inset comes in screen pixels and is turned into units of the base height: 100 pixels on a
  // screen 2000 high are 5% of BASE_SCREEN_HEIGHT.
  const float bottomInset = Utils::ScreenSafeArea().Y * Utils::BASE_SCREEN_HEIGHT / Engine::Screen::Get().Size().Y;
  return std::min(BOARD_MAX_HEIGHT - bottomInset, RectTransform().Height());
}

int BoardViewModel::FittingTileWidth() const {
  const Engine::Vec2Int size = _gamePlayModel->Board().Size;
  // Tiles are square, so the tighter side decides: 1000 by 900 for 10 columns and 12 rows allows
  // 100 and 75, which gives 75. It is at least 1, since OnResized divides by the stored width.
  return std::max(
      1, std::min(static_cast<int>(GetBoardMaxWidth()) / size.X, static_cast<int>(GetBoardMaxHeight()) / size.Y));
}

void BoardViewModel::LayOutTiles() {
  const PuzzleBoard& board = _gamePlayModel->Board();
  _tileWidth = FittingTileWidth();
  // Tiles of the previous level are kept; only the surplus is destroyed or the shortfall made.
  // Init then gives each one the model at its own index.
  for (; _tiles.size() > board.Tiles.size(); _tiles.pop_back()) Engine::DestroyNow(&_tiles.back()->Host());
  while (_tiles.size() < board.Tiles.size()) _tiles.emplace_back(&Instantiate(*_boardTilePrefab, &_grid->Transform()));
  for (std::size_t index = 0; index < _tiles.size(); ++index) {
    _tiles[index]->Init(board.Tiles[index], GetFontSize(), *this);
  }

  const Engine::Vec2 cell = Engine::Vec2{1, 1} * static_cast<float>(_tileWidth);
  Engine::RectTransform& wrapper = _wrapperCanvasGroup->RectTransform();
  // Undoes the scale of an earlier OnResized, since the new tile width already fits the present
  // space.
  wrapper.SetLocalScale({1, 1, 1});
  wrapper.SetSize(cell * Engine::Vec2{static_cast<float>(board.Size.X), static_cast<float>(board.Size.Y)});
  _grid->SetColumnCount(board.Size.X);
  _grid->SetCellSize(cell);
  // Done now, as lines and the tutorial hand start from where the tiles stand.
  Engine::Layouts::Get().Rebuild(_grid->RectTransform());
}

void BoardViewModel::OnResized() {
  if (!_gamePlayModel) return;
  // Measured against the width of the last layout, which stays unchanged, so repeated resizes do
  // not add up: laid out at 75, a fit of 60 gives 0.8 each time.
  const float scale = static_cast<float>(FittingTileWidth()) / static_cast<float>(_tileWidth);
  _wrapperCanvasGroup->Transform().SetLocalScale({scale, scale, 1});
  // Playing the hint again picks a random unsolved word, so it may move to another one.
  if (_tutorialHandController) PlayWordHintForTutorial();  // the hand is no part of what is scaled
}

BoardTileViewModel* BoardViewModel::GetBoardTileViewModelByPos(Engine::Vec2Int cell) const {
  const Engine::Vec2Int size = _gamePlayModel->Board().Size;
  // Null for a cell off the board, so a drag may ask for cells outside it.
  return IsOnBoard(cell, size) ? _tiles[GetArrIndexBaseOnPos(cell, size)].Get() : nullptr;
}

TileViews BoardViewModel::GetBoardTileViewModelsByDisplayType(TileDisplayType type) const {
  TileViews tiles = _tiles;
  std::erase_if(tiles, [type](const auto& tile) { return tile->BoardTileModel().DisplayType() != type; });
  return tiles;
}

BoardTileViewModel& BoardViewModel::NewFlyingTile() const {
  BoardTileViewModel& tile = Instantiate(*_boardTilePrefab, _flightLayer.Get());
  // Takes over the scale from OnResized, so that a copy starts as large as the letters in the
  // grid.
  tile.Transform().SetLocalScale(_wrapperCanvasGroup->Transform().LocalScale());
  return tile;
}

// Transitions

Routine BoardViewModel::TransitionIn() {
  _wrapperCanvasGroup->Alpha = 0;
  // Each step waits for the one before: background, letters, then lines. Init stops this routine
  // when a level starts again, or the old run would draw its lines too.
  co_yield FadeTo(*_wrapperCanvasGroup, 1, _backgroundInDuration);
  co_yield Routine::Seconds{StartWave(&BoardTileViewModel::FadeIn)};
  InitSolvedWordLines();
  OnTransitionInComplete.Raise();
}

Routine BoardViewModel::TransitionOut() {
  int index = 0;
  // The list is emptied first, so that a following Init does not destroy lines that are still
  // leaving. The index tells each line its turn.
  for (const auto& line : std::exchange(_solvedConnectLineViewModels, {})) line->TransitionOut(index++);
  co_yield Routine::Seconds{StartWave(&BoardTileViewModel::FadeOut)};
  // Not waited for: listeners are called as the background starts to fade, not when it is gone.
  FadeTo(*_wrapperCanvasGroup, 0, _backgroundInDuration);
  OnTransitionOutComplete.Raise();
}

float BoardViewModel::StartWave(void (BoardTileViewModel::*fade)(float)) const {
  for (const auto& tile : _tiles) {
    const Engine::Vec2Int cell = tile->BoardTileModel().Position();
    // The larger coordinate sets the delay, so the wave spreads from cell (0, 0): (2, 3), (3, 3)
    // and (3, 0) all start after three steps.
    std::invoke(fade, *tile, static_cast<float>(std::max(cell.X, cell.Y)) * TILE_TRANSITION_DELAY);
  }
  return static_cast<float>(_gamePlayModel->Board().Size.X) * TILE_TRANSITION_DELAY;
}

// Lines

void BoardViewModel::InitSolvedWordLines() {
  // Words that were found while the board entered have their lines already.
  for (int index = 0; index < _restoredWordCount; ++index) {
    // Each restored word must be known to the model, as the result is dereferenced directly.
    DrawSolvedLineForThisWord(*_gamePlayModel->HasThisWord(_gamePlayModel->FoundWords()[index]), index);
  }
}

void BoardViewModel::DrawSolvedLineForThisWord(const WordModel& word, int index) {
  // A solved line follows the solved position, while the tutorial hint uses the word's own
  // position.
  const auto [first, last] = EndsOf(word, word.SolvedPosition());
  ConnectLine& line = NewLine(*_connectLineSpritePrefab);
  line.InitSolvedWord(first, last, index);
  line.FadeIn();
  _solvedConnectLineViewModels.emplace_back(&line);
}

ConnectLine& BoardViewModel::NewLine(const ConnectLine& prefab) const {
  return Instantiate(prefab, _lineLayer.Get());
}

std::pair<BoardTileViewModel&, BoardTileViewModel&> BoardViewModel::EndsOf(const WordModel& word,
                                                                           Placement placement) const {
  // Cells count from 0, so a word of 5 letters ends at Cell(4). Both ends must lie on the board,
  // because the tiles are returned as references.
  return {*GetBoardTileViewModelByPos(placement.Start), *GetBoardTileViewModelByPos(placement.Cell(word.Length() - 1))};
}

int BoardViewModel::FoundWordCount() const {
  return static_cast<int>(_gamePlayModel->FoundWords().size());
}

// Tutorial

void BoardViewModel::PlayWordHintForTutorial() {
  // Leaves at most one line and one hand on show. With no unsolved word the old hint goes and no
  // new one comes.
  StopWordHintForTutorial();
  const WordModel* word = _gamePlayModel->GetRandomUnsolvedWord();
  if (!word) return;
  const auto [first, last] = EndsOf(*word, word->Position());
  _tutorialConnectLineSpriteViewModel = &NewLine(*_connectLineSpriteTutorialPrefab);
  _tutorialConnectLineSpriteViewModel->PlayWordHintForTutorialAnimation(first, last);
  _tutorialHandController = &Instantiate(*_tutorialHandGo, &Transform());
  _tutorialHandController->Show(first.Transform().Position(), last.Transform().Position(), {});
}

void BoardViewModel::StopWordHintForTutorial() {
  // The members are cleared before the line and the hand leave, so OnResized does not bring back a
  // hint that was stopped.
  if (const auto line = std::exchange(_tutorialConnectLineSpriteViewModel, nullptr)) line->TransitionOut(0);
  if (const auto hand = std::exchange(_tutorialHandController, nullptr)) hand->Hide();
}

void BoardViewModel::PlayTutorialGameModeHiddenComplete() {
  // Hidden tiles that were shown as hinted go back to the normal colour without a pulse, since
  // UpdateUI animates cleared tiles only.
  for (const auto& tile : GetBoardTileViewModelsByDisplayType(TileDisplayType::HIDDEN)) tile->StopTutorial();
}

}  // namespace Zelkin::WordSearch
