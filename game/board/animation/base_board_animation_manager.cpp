/*
 * Brings a level's tiles in at its start and clears them after success or failure. The way in is a
 * chain of callbacks: the wheel mode's view, the board animator, then the tile wave, whose end
 * raises OnEntered. The way out is a routine run on the board; its waiting and its clearing each
 * go through DoOrTimeout, so an animation that hangs cannot hold back the result. Hints are locked
 * when the tiles drop and freed when the next ones have entered.
 */
#include "game/board/animation/base_board_animation_manager.h"

#include <algorithm>

#include "engine/frame/loop.h"
#include "engine/ui/layout/layout_group.h"
#include "framework/util/log/log.h"
#include "game/board/animation/board_animator.h"
#include "game/board/combo/combo_controller.h"
#include "game/board/context/board_context.h"
#include "game/board/hints/hint_manager.h"
#include "game/board/rules/wheel_mode_manager.h"
#include "game/model/config/game_config.h"

namespace Zelkin {

using Engine::Method;
using Engine::Routine;

namespace {
constexpr float kEndOfLevelDelay = 0.5f;
constexpr const char* kHintLock = "BaseBoardAnimationManager";
constexpr float kLongestWait = 20;  // where the configuration sets no time-out
}  // namespace

BaseBoardAnimationManager::BaseBoardAnimationManager(BoardContext& board)
    : OnBaseBoardInitializedManager(OnBaseBoardInitializedManagerOrder::ANIMATION), _board(board) {
  board.BaseBoardInitializationManager.RegisterOnInitializedManager(*this);
  // Both end sequences raise OnMustReset before OnLevelFinished, so Reset is called on the board
  // before listeners learn the result.
  OnMustReset += Method<&BoardContext::Reset>(&board);
  board.OnClose += Method<&Object::MarkDestroyed>(this);
}

void BaseBoardAnimationManager::OnInitialized() {
  _board.WheelModeManager->View().DisplayEnterLevelTileAnimation(
      {}, Method<&BaseBoardAnimationManager::EnterLevelTileAnimation>(this));
}

void BaseBoardAnimationManager::EnterLevelTileAnimation() {
  // Made anew for each entrance because the row count is fixed at construction. The subscription
  // goes with the old object, so it has to be renewed here.
  EnterLevelTileAnimationManager = std::make_shared<Zelkin::EnterLevelTileAnimationManager>(_board.LevelModel->Rows);
  EnterLevelTileAnimationManager->OnAnimationCompleted +=
      Method<&BaseBoardAnimationManager::OnTileAppearAnimationComplete>(this);
  for (Tile* tile : _board.LetterTiles()) tile->Transform().SetLocalScale({0, 0, 0});  // a title may come first
  _board.Config.BoardAnimator->PlayLevelAppearAnimation(
      Method<&BaseBoardAnimationManager::PlayTileAppearAnimation>(this));
}

void BaseBoardAnimationManager::PlayTileAppearAnimation() {
  EnterLevelTileAnimationManager->PlayTileAppearAnimation(ColumnAnimationDelay, _board.LetterTiles(),
                                                          EnterLevelTileAnimationManager::AppearDirection::TopToBottom);
}

void BaseBoardAnimationManager::OnTileAppearAnimationComplete() {
  // The wave's end comes from a timer and can arrive when play is already over. The hint lock then
  // stays and HasEntered remains false.
  if (!_board.IsPlaying()) return;
  // Set before the event, so that a listener asking HasEntered gets true.
  _hasEntered = true;
  _board.HintManager->RemoveLock(kHintLock);
  OnEntered.Raise();
}

void BaseBoardAnimationManager::DoEndLevelSuccess() {
  // Set before the routine starts, so the opening delay of the sequence already counts as
  // finishing.
  _isPlayingFinishLevel = true;
  _board.StartLevelRoutine(LevelCompleteSequence());
}

void BaseBoardAnimationManager::DoEndLevelFailure() {
  _isPlayingFinishLevel = true;
  _board.StartLevelRoutine(LevelFailedSequence());
}

// The two stages have separate time limits. At the 20 second fallback they can take about 40
// seconds together, plus the view's delay, before the result is raised.
Routine BaseBoardAnimationManager::LevelCompleteSequence() {
  co_yield Routine::Seconds{_board.WheelModeManager->View().VictorySequenceDelay()};
  co_yield DoOrTimeout(WaitForBoardAnimations(), "wait-anims-level-completed");
  co_yield DoOrTimeout(DisappearAnimationSequence(kEndOfLevelDelay), "disappear-anim-level-completed");
  OnMustReset.Raise();
  OnVictorySequenceEnded.Raise();
  OnLevelFinishedAnimCompleted(BoardResult::Success);
}

// An override of LevelFailedAnimations can change how the board is cleared while the reset and the
// result still follow from here.
Routine BaseBoardAnimationManager::LevelFailedSequence() {
  co_yield Routine::Seconds{_board.WheelModeManager->View().FailureSequenceDelay()};
  co_yield LevelFailedAnimations();
  OnMustReset.Raise();
  OnLevelFinishedAnimCompleted(BoardResult::Failure);
}

Routine BaseBoardAnimationManager::LevelFailedAnimations() {
  co_yield DoOrTimeout(WaitForBoardAnimations(), "wait-anims-level-failed");
  co_yield DoOrTimeout(DisappearAnimationSequence(kEndOfLevelDelay), "disappear-anim-level-failed");
}

void BaseBoardAnimationManager::OnLevelFinishedAnimCompleted(BoardResult result) {
  // Cleared first, so a listener that starts the next level from the event does not find this one
  // still finishing.
  _isPlayingFinishLevel = false;
  OnLevelFinished.Raise(result);
}

bool BaseBoardAnimationManager::AreBoardAnimationsFinished() const {
  // Travel points can still be flying when the tiles are at rest. A board may have no combo
  // controller.
  if (_board.Config.ComboController && _board.Config.ComboController->IsAnimating()) return false;
  return std::ranges::none_of(_board.LetterTiles(), &Tile::IsAnimating);
}

// Returns at once when nothing moves, otherwise looks again every tenth of a second. It has no
// limit of its own, which is why the end sequences wrap it in DoOrTimeout.
Routine BaseBoardAnimationManager::WaitForBoardAnimations() {
  while (!AreBoardAnimationsFinished()) co_yield Routine::Seconds{0.1f};
}

Routine BaseBoardAnimationManager::DisappearAnimationSequence(float extraDelay) {
  _board.HintManager->AddLock(kHintLock, HintManager::DeactivationType::STANDARD);
  PlayTileDisappearAnimation(_board.LetterTiles());
  _board.Config.BoardAnimator->PlayLevelDisappearAnimation();
  // Nothing reports the end of the fall, so the wait is computed. With 5 rows, 6 columns and 0.5
  // extra it is 0.5 + 0.5 + 0.06 = 1.06 seconds; the last tile starts to fall after 0.35.
  co_yield Routine::Seconds{extraDelay + static_cast<float>(_board.LevelModel->Rows) * TileWaves::kRowDropDelay +
                            static_cast<float>(_board.LevelModel->Columns) * ColumnAnimationDelay};
}

void BaseBoardAnimationManager::PlayTileDisappearAnimation(const std::vector<Tile*>& tiles) {
  // The first tile is read below to find the layout, so the list must not be empty. Only its
  // parent is looked at: the tiles are expected to share one.
  if (tiles.empty()) return;
  // A layout would pull the tiles back into their cells
  if (auto* grid = tiles[0]->Transform().Parent()->Host().GetComponent<Engine::GridLayout>()) grid->SetEnabled(false);

  TileWaves::Drop(tiles, _board.LevelModel->Columns, _board.WheelModeManager->View().TilesBackLayer().Height());
}

Routine BaseBoardAnimationManager::VictoryAnimationSequence() {
  const float rowDelay = _board.Config.SecondsBetweenLettersReveal;
  // The last row starts after Rows - 1 steps and gets half a second for its pulse. With 5 rows and
  // a step of 0.1 that is 0.4 + 0.5 = 0.9 seconds.
  const float duration = 0.5f + rowDelay * static_cast<float>(_board.LevelModel->Rows - 1);
  OnVictorySequenceStart.Raise(duration);
  for (Tile* tile : _board.LetterTiles())
    tile->DoRevealScaleAnimation(rowDelay * static_cast<float>(tile->BoardPosition.Row));
  co_yield Routine::Seconds{duration};
}

// Starts the sequence as a level routine of its own and looks at it once a frame. After a time-out
// it returns normally, so the caller carries on as if the sequence had ended.
Routine BaseBoardAnimationManager::DoOrTimeout(Routine sequence, std::string sequenceId) {
  const GameConfig& config = _board.GameConfig();
  // Switching the time-out off in the configuration does not remove the limit; it selects the
  // fallback of 20 seconds.
  float left = config.GetGlobal("board_animations_timeout_enabled").ToBool()
                   ? config.GetGlobal("board_animations_timeout_time").ToFloat()
                   : kLongestWait;
  _board.StartLevelRoutine(sequence);
  while (!sequence.IsDone()) {
    // IsDone is tested first, so a sequence that ends in the very last frame is not reported. A
    // configured time of 0 still grants one frame, since only a value below zero stops it.
    if (left < 0) {
      LogE("Warning: Timeout reached waiting for board animation sequence " + sequenceId);
      _board.StopLevelRoutine(sequence);
      co_return;
    }
    co_yield Routine::NextFrame{};
    left -= Engine::Time::Delta();
  }
}

}  // namespace Zelkin
