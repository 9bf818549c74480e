/*
 * Decides which step of a growing board is open and when its tiles may appear. At the start it
 * registers a tile validator, and once the board is initialized it opens the lowest unfinished
 * step. After each word reveal it looks for that step again; a new one sets _mustGenerateBoard and
 * waits for the locks to go. GenerateBoard then passes the permitted tiles to the animation
 * manager and raises OnBoardGenerated.
 */
#include "game/extras/growing/growing_layout_manager.h"

#include <algorithm>
#include <climits>

#include "game/board/controller/base_board_controller.h"

namespace Zelkin {

GrowingLayoutManager::GrowingLayoutManager(Zelkin::BaseBoardController& board)
    : WheelModeManager(board),
      OnBaseBoardStartInitManager(OnBaseBoardStartInitManagerOrder::GROWING_LAYOUT),
      OnBaseBoardInitializedManager(OnBaseBoardInitializedManagerOrder::GROWING_LAYOUT),
      BaseBoardController(board),
      _animationManager(board, *this) {
  RegisterOnStartInitManager(*this);
  RegisterOnInitializedManager(*this);
}

void GrowingLayoutManager::OnStartInit() {
  _validator.Initialize(*BaseBoardController.LevelModel);
  _validator.SetMode(GrowingLayoutTileValidator::Mode::None);  // the step is known only after the restore
  BaseBoardController.BoardGenerator.RegisterTileValidator(_validator);
  // Kept in a variable so that the stop action removes the same handler that was added.
  const auto onRevealed = Engine::Method<&GrowingLayoutManager::OnWordRevealAnimationFinished>(this);
  BaseBoardController.OnWordRevealAnimationFinished += onRevealed;
  AddOnStopAction([this, onRevealed] {
    BaseBoardController.OnWordRevealAnimationFinished -= onRevealed;
    BaseBoardController.BoardGenerator.UnRegisterTileValidator(_validator);
    _animationManager.MarkDestroyed();
  });
}

void GrowingLayoutManager::OnInitialized() {
  // The step must be set before Start, which reads it for the scroll offset, and before
  // DisplayableTiles, which filters by it. The mode stays Loading, so a game restored at step 2
  // shows steps 0 to 2.
  _validator.CurrentStep = FindOpenStep();
  _validator.SetMode(GrowingLayoutTileValidator::Mode::Loading);
  _animationManager.Start(GrowingLayoutScrollAnimationManager::StartType::LEVEL_INITIALIZATION, DisplayableTiles());
  OnBoardGenerated.Raise();
}

int GrowingLayoutManager::FindOpenStep() const {
  int open = INT_MAX, last = 0;
  for (const auto& [text, word] : BaseBoardController.LevelModel->Words) {
    const int step = GrowingLayoutOf(*BaseBoardController.LevelModel).GetStepForWord(text);
    last = std::max(last, step);
    if (!BaseBoardController.IsWordAlreadyFound(text)) open = std::min(open, step);
  }
  // With every word found, open is still INT_MAX and last wins. If steps run to 2 and a word of
  // step 1 is left, the result is min(1, 2) = 1.
  return std::min(open, last);
}

void GrowingLayoutManager::OnWordRevealAnimationFinished(const WordData&) {
  if (BaseBoardController.WordFoundAnimPlaying()) return;  // the word that ends last ends the step
  const int step = FindOpenStep();
  // Either this step still has words, or the level has none left and no step follows.
  if (step == CurrentStep() || BaseBoardController.RemainingWords() == 0) return;
  _validator.CurrentStep = step;
  _mustGenerateBoard = true;
  // Comes after the step is set, since the message is worked out from it. It also takes a lock,
  // and listeners of OnNewStep can add theirs before the check below.
  _animationManager.OnNewStep();
  OnNewStep.Raise();
  if (_boardGenerationLocks.empty()) GenerateBoard();
}

void GrowingLayoutManager::RemoveBoardGenerationLock(const void* holder) {
  // Removes a single entry, where erase by key would drop all locks of this holder.
  _boardGenerationLocks.extract(holder);
  if (_boardGenerationLocks.empty()) GenerateBoard();
}

void GrowingLayoutManager::GenerateBoard() {
  // Clearing the flag here makes a step appear once: if it was forced past a lock, the later
  // release finds nothing waiting.
  if (!std::exchange(_mustGenerateBoard, false)) return;
  _animationManager.Start(GrowingLayoutScrollAnimationManager::StartType::PLAYING, DisplayableTiles());
  OnBoardGenerated.Raise();
}

std::vector<Tile*> GrowingLayoutManager::DisplayableTiles() {
  std::vector<Tile*> tiles = BaseBoardController.LetterTiles();
  std::erase_if(tiles, [this](const Tile* tile) {
    return !BaseBoardController.BoardGenerator.CanDisplayTile(tile->BoardPosition.Row, tile->BoardPosition.Column);
  });
  return tiles;
}

std::vector<std::string> GrowingLayoutManager::GetWordListForStep(int step) const {
  const LevelModel& level = *BaseBoardController.LevelModel;
  std::vector<std::string> words;
  for (const auto& [text, word] : level.Words) {
    if (GrowingLayoutOf(level).GetStepForWord(text) == step) words.push_back(text);
  }
  return words;
}

bool GrowingLayoutManager::CanBePlayedAtOtherStep(const std::string& word) const {
  // The order matters: the step is looked up only for a word that belongs to the level.
  return BaseBoardController.HasThisWord(word) && !BaseBoardController.IsWordAlreadyFound(word) &&
         GrowingLayoutOf(*BaseBoardController.LevelModel).GetStepForWord(word) != CurrentStep();
}

int GrowingLayoutManager::MaxRows() const {
  int tallest = 0;
  for (int step = 0;; ++step) {
    const std::vector<std::string> words = GetWordListForStep(step);
    // The first step without words ends the search, so steps must be numbered from 0 without gaps.
    if (words.empty()) return tallest + 1;
    int top = INT_MAX, bottom = 0;
    for (const std::string& text : words) {
      const WordData& word = BaseBoardController.LevelModel->Words.at(text);
      top = std::min(top, word.Row);
      bottom = std::max(bottom, word.CellOf(word.Length() - 1).Row);
    }
    // Words over rows 3 to 5 give 5 + 1 - 3 = 3 rows, and the method returns 4 if no step is
    // taller.
    tallest = std::max(tallest, bottom + 1 - top);
  }
}

}  // namespace Zelkin
