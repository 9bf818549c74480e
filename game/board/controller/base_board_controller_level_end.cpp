#include "framework/core/services/services.h"
#include "framework/economy/models/reward.h"
#include "game/board/animation/base_board_animation_manager.h"
#include "game/board/controller/base_board_controller.h"
#include "game/board/handlers/event_mode_handlers.h"
#include "game/board/input/letter_selector_base.h"
#include "game/board/rules/wheel_mode_manager.h"
#include "game/features/ads/interstitials/interstitial_ads_manager.h"
#include "game/model/inventory/player_inventory_provider.h"
#include "game/ui/hud/top_bar_screen_controller.h"

namespace Zelkin {

void BaseBoardController::LevelWin() {
  if (!_isPlaying) return;
  OnFinishLevel();
  WinAnimationPlaying = true;

  // In one step, so that no kill of the program can repeat the reward or lose the level.
  AddChapterReward();
  EventModeHandlers->EndLevelSaveHandler->OnLevelCompleted(*LevelModel);
  if (SavedLevelData()) EventModeHandlers->SaveLevelHander->DeleteSavedLevel();
  SaveModel();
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
  _isPlaying = false;
  WordTutorial.EndWordTutorial();
  OnEndLevel.Raise();
  if (!Config.BoardFxContainer) return;
  for (const auto& flying : Config.BoardFxContainer->Children()) Engine::Destroy(&flying->Host());
}

void BaseBoardController::OnLevelFinished(BoardResult result) {
  TrackLevelEnd(result, WheelModeManager->QuitReason);
  ShowEndLevelPopup(result);
}

void BaseBoardController::AddChapterReward() {
  if (!LevelModel->HasReward()) return;
  // The level end lets the coins fly to the counter, and sets it going again.
  if (auto* topBar = Config.GenericEndLevelScreen ? TopBarScreenController::Find() : nullptr)
    topBar->UnsubscribleGoldChangeUI();
  Veltrane::Services::Get().Resolve<PlayerInventoryProvider>()->AddReward(
      LevelModel->Reward, PlayerInventoryTracker::TrackType::ChapterReward, "");
}

void BaseBoardController::BroadcastBoardResult(BoardResult result) {
  for (IBoardResultListener* listener : Veltrane::Services::Get().ResolveList<IBoardResultListener>()) {
    listener->OnBoardResult(*this, result, *WordValidatorTracker);
  }
}

void BaseBoardController::ShowEndLevelPopup(BoardResult result) {
  EventModeHandlers->EndLevelPopupHandler->ShowNewLevelEndPopup(*this, Config, result, WordsFound);
}

void BaseBoardController::QuitLevel(bool playerDriven, Engine::Action onQuitLevel) {
  if (!WheelModeManager) return onQuitLevel();  // no level was ever loaded
  WheelModeManager->QuitLevel(playerDriven, Engine::Tied(this, [this, onQuitLevel] {
                                if (std::exchange(_isPlaying, false)) SaveProgress();
                                onQuitLevel();
                              }));
}

void BaseBoardController::Close() {
  _isPlaying = false;
  _wordsBeingRevealed = 0;
  StopLevelRoutines();
  OnClose.Raise();
  MarkDestroyed();
}

}  // namespace Zelkin
