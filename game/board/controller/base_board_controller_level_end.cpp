/*
 * Ends a level as won, failed or quit. LevelWin and FailLevel both go through OnFinishLevel, which
 * stops play, then broadcast the result and raise their event before the closing animation starts.
 * OnLevelFinished then tracks the end and opens the popup. The shared _isPlaying flag makes sure
 * that a level is won or failed only once.
 */
#include <algorithm>

#include "framework/core/services/services.h"
#include "framework/util/log/guarded.h"
#include "game/board/animation/base_board_animation_manager.h"
#include "game/board/controller/base_board_controller.h"
#include "game/board/handlers/event_mode_handlers.h"
#include "game/board/input/letter_selector_base.h"
#include "game/board/rules/wheel_mode_manager.h"
#include "game/features/ads/interstitials/interstitial_ads_manager.h"

namespace Zelkin {

// A hidden tile that awaits a letter counts as shown. With no words left the answer is true as
// well.
bool BaseBoardController::WinsByItself() const {
  return std::ranges::all_of(GetRemainingWordsToFind(), [this](const WordData* word) {
    return std::ranges::none_of(GetWordTiles(*word),
                                [](const Tile* tile) { return tile->IsHidden() && !tile->AwaitsLetter; });
  });
}

void BaseBoardController::LevelWin() {
  if (!_isPlaying) return;
  OnFinishLevel();
  WinAnimationPlaying = true;

  EventModeHandlers->EndLevelSaveHandler->OnLevelCompleted(*LevelModel);
  if (CurrentGameType != GameType::TRIVIA) {  // which counts rounds, not questions
    Veltrane::Services::Get().Resolve<InterstitialAdsManager>()->OnLevelEnded(GetAdsSource());
  }

  BroadcastBoardResult(BoardResult::Success);
  OnLevelSuccessBeforeAnimations.Raise();
  WheelModeManager->LaunchEndLevelSuccess(
      Engine::Method<&BaseBoardAnimationManager::DoEndLevelSuccess>(BaseBoardAnimationManager.get()));
}

void BaseBoardController::FailLevel() {
  if (!_isPlaying) return;
  OnFinishLevel();
  BroadcastBoardResult(BoardResult::Failure);
  OnLevelFailedBeforeAnimations.Raise();
  BaseBoardAnimationManager->DoEndLevelFailure();
}

void BaseBoardController::OnFinishLevel() {
  // Cleared before OnEndLevel is raised, so that its listeners already find the level over and a
  // second win or failure returns at once.
  _isPlaying = false;
  WordTutorial.EndWordTutorial();
  OnEndLevel.Raise();
  if (!Config.BoardFxContainer) return;
  // Letters still in flight go with the level and never reveal their tiles. The tiles stay marked
  // for reveal, which HintAllLetters has to undo.
  for (const auto& flying : Config.BoardFxContainer->Children()) Engine::Destroy(&flying->Host());
}

void BaseBoardController::OnLevelFinished(BoardResult result) {
  TrackLevelEnd(result, WheelModeManager->QuitReason);
  ShowEndLevelPopup(result);
}

void BaseBoardController::BroadcastBoardResult(BoardResult result) {
  for (IBoardResultListener* listener : Veltrane::Services::Get().ResolveList<IBoardResultListener>()) {
    Veltrane::RunGuarded([&] { listener->OnBoardResult(*this, result, *WordValidatorTracker); });
  }
}

void BaseBoardController::ShowEndLevelPopup(BoardResult result) {
  EventModeHandlers->EndLevelPopupHandler->ShowNewLevelEndPopup(*this, Config, result, WordsFound);
}

void BaseBoardController::QuitLevel(bool playerDriven, Engine::Action onQuitLevel) {
  if (!WheelModeManager) return onQuitLevel();  // no level was ever loaded
  WheelModeManager->QuitLevel(playerDriven, Engine::Tied(this, [this, onQuitLevel] {
                                // Saves only if the level was still being played; one that was
                                // already won or failed is not saved again here. The caller's
                                // action runs last, after the save.
                                if (std::exchange(_isPlaying, false)) SaveProgress();
                                onQuitLevel();
                              }));
}

void BaseBoardController::Close() {
  OnClose.Raise();
  MarkDestroyed();
}

}  // namespace Zelkin
