#include "game/wordstack/screen/ws_screen_controller_base.h"

#include "framework/core/services/services.h"
#include "framework/tutorial/contracts.h"
#include "framework/util/log/log.h"
#include "game/features/progress/player_model_providers.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/inventory/player_inventory_provider.h"
#include "game/model/tracking/tracking_manager.h"
#include "game/model/wordstack/ws_level_model.h"
#include "game/screens/levelend/list_mode_screen.h"
#include "game/ui/navigation/home_screen_loader.h"
#include "game/wordstack/rules/word_stack_game_manager.h"
#include "game/wordstack/rules/ws_board_generator.h"
#include "game/wordstack/screen/ws_game_view_model_base.h"

namespace Zelkin {

using Engine::Method;
using Veltrane::Services;

void WSScreenControllerBase::Describe(Engine::TypeBuilder<WSScreenControllerBase>& type) {
  type.Base<Component>()
      .Field("viewModel", &WSScreenControllerBase::_viewModel)
      .Field("levelEndScreen", &WSScreenControllerBase::_levelEndScreen);
}

void WSScreenControllerBase::OnAwake() {
  UIScreen().Shown += Method<&WSScreenControllerBase::OnScreenShown>(this);
}

void WSScreenControllerBase::StartGame() {
  using Self = WSScreenControllerBase;
  IsScreenReady = false;
  PlayerStackModel& player = *PlayerData().WordStackModel();
  const std::shared_ptr<WSLevelModel> level = GetLevel(player.Level);
  if (level) level->WordList = level->UsableWords();
  if (!level || !WSBoardGenerator::FitsABoard(level->WordList)) {
    LogE("There is no level exist to load!");
    return ListModeScreen::ShowComingSoon();
  }

  _currentLevel = level;
  _isFirstTime = !player.OldStackLevelProgress;
  Services::Get().Resolve<TrackingManager>()->LevelStart(player.Level, player.Level, !_isFirstTime, false,
                                                         static_cast<int>(level->WordList.size()));
  _viewModel->StartLevel(level, player,
                         {.OnGameEnd = Method<&Self::OnWordStackGameEndEvent>(this),
                          .OnFoundWord = Method<&Self::OnFoundWord>(this),
                          .OnBoardChange = Method<&Self::OnBoardChange>(this),
                          .OnTransitionInComplete = Method<&Self::OnGameTransitionInComplete>(this)},
                         {Services::Get().Resolve<GameDataProxy>()->Config()->GetMaxLetterBolt()});
}

void WSScreenControllerBase::OnGameTransitionInComplete() {
  IsScreenReady = true;
  OnGameTransitionInCompleteEvent.Raise();
}

void WSScreenControllerBase::OnBoardChange() {
  if (_currentLevel) PlayerData().OnStackLevelProgressChange(*_viewModel->Save());
}

void WSScreenControllerBase::OnBackKey() {
  if (!_currentLevel || _viewModel->Rules()->State() == WordStackGameManager::GameState::WIN) return;
  _viewModel->StopPlayedTimer();
  OnBoardChange();
  HomeScreenLoader::ReturnHome();
}

void WSScreenControllerBase::OnFoundWord(ConnectActionStatus status, const std::string&) {
  if (status == ConnectActionStatus::CORRECT_WORD && _isStackGameplayTutorialActive) {
    ForceCompleteStackGameplayTutorial();
  }
}

void WSScreenControllerBase::OnStackGameplayTutorialStarted() {
  _isStackGameplayTutorialActive = true;
  _viewModel->OnStackGameplayTutorialStarted();
}

void WSScreenControllerBase::OnTutorialEnded() {
  _viewModel->OnStackGameplayTutorialCompleted();
}

void WSScreenControllerBase::ForceCompleteStackGameplayTutorial() {
  OnTutorialEnded();
  auto* tutorials = Services::Get().Resolve<Veltrane::ITutorialManager>();
  for (const char* name : _tutorialNames) {
    if (tutorials->HasCompletedTutorial(name)) continue;
    tutorials->ForceComplete(name);
    return;
  }
}

void WSScreenControllerBase::OnWordStackGameEndEvent() {
  if (!_currentLevel) return;
  TrackLevelEnd();
  IsScreenReady = false;
  AddChapterReward();
  PlayerData().WordStackLevelUp();  // saves the reward too
  StartCoroutine(ShowLevelEndScreen(std::exchange(_currentLevel, nullptr)->WordList));
}

void WSScreenControllerBase::TrackLevelEnd() const {
  const WSLevelProgressDataModel progress = *_viewModel->Save();
  const int level = PlayerData().WordStackModel()->Level;
  const int solved = static_cast<int>(progress.SolvedWords.size()),
            bonus = static_cast<int>(progress.BonusWords.size());
  Services::Get().Resolve<TrackingManager>()->LevelEnd(
      level, level, progress.TimePlayed, _isFirstTime, progress.TotalCombinations - solved - bonus, bonus,
      progress.TotalCombinations, static_cast<int>(progress.WordList.size()));
}

void WSScreenControllerBase::AddChapterReward() {
  const auto& reward = _currentLevel->Rewards;
  if (!reward || reward->Currency.IsEmpty()) return;
  BeforeChapterReward();
  Services::Get().Resolve<PlayerInventoryProvider>()->AddReward(reward,
                                                                PlayerInventoryProvider::TrackType::ChapterReward);
}

Engine::Routine WSScreenControllerBase::ShowLevelEndScreen(std::vector<std::string> words) {
  co_yield _viewModel->TransitionOut();
  co_yield ListModeScreen::ShowLevelEndScreen(this, _levelEndScreen, std::move(words));
}

}  // namespace Zelkin
