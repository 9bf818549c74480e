#include "game/wordsearch/screen/word_search_screen_controller.h"

#include "engine/frame/loop.h"
#include "engine/ui/layout/layouts.h"
#include "framework/core/base/log.h"
#include "framework/core/services/services.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "framework/ui/tutorial/contracts.h"
#include "game/model/providers/player_model_providers.h"
#include "game/model/tracking/tracking_manager.h"
#include "game/modes/entries/list_mode_screen.h"
#include "game/screens/levelend/level_end_screen_controller.h"
#include "game/wordsearch/board/board_view_model.h"
#include "game/wordsearch/rules/base_game_play_model.h"

namespace Zelkin {

using Engine::Method;
using Veltrane::Services;
using Veltrane::UIScreenManagerHandler;

namespace {
constexpr float kAutoSaveInterval = 5;
constexpr const char* kSearchGameplayTutorialName = "TutorialSearchGameplay";

PlayerWordSearchModelProvider& SearchPlayer() {
  return *Services::Get().Resolve<PlayerWordSearchModelProvider>();
}
}  // namespace

void WordSearchScreenController::Describe(Engine::TypeBuilder<WordSearchScreenController>& type) {
  using Self = WordSearchScreenController;
  type.Base<Engine::Component>()
      .Field("blockInputBackground", &Self::_blockInputBackground)
      .Field("wordSearchGamePrefab", &Self::_wordSearchGamePrefab)
      .Field("levelEndScreen", &Self::_levelEndScreen)
      .Operation("CheatSolveOneWord", &Self::CheatSolveOneWord)
      .Operation("CheatWinLevel", &Self::CheatWinLevel);
}

void WordSearchScreenController::OnAwake() {
  _uiScreen = Host().GetComponent<Veltrane::UIScreen>();
  _uiScreen->Shown += Method<&WordSearchScreenController::OnScreenShown>(this);
}

void WordSearchScreenController::OnScreenShown(Veltrane::UIScreen&) {
  if (!_gameViewModel) CreateGameView();
  if (!_gameViewModel->GamePlayModel()) StartGame();
}

void WordSearchScreenController::CreateGameView() {
  _gameViewModel = &Instantiate(*_wordSearchGamePrefab, &Transform());
  _gameViewModel->Board().OnFingerReleasedEvent += Method<&WordSearchScreenController::OnFingerReleased>(this);
  _blockInputBackground->Transform().SetAsLastSibling();
  Engine::Layouts::Get().Rebuild(*Engine::RectTransform::Of(&_gameViewModel->Transform()));
}

void WordSearchScreenController::StartGame() {
  _isGameEnded = IsScreenReady = false;
  const PlayerWordSearchModel& player = *SearchPlayer().WordSearchModel();
  if (!_gameViewModel->StartLevel(player.Level, player.OldSearchLevelProgress, *this)) {
    return ListModeScreen::ShowComingSoon(*this);
  }
  ToggleBlockInput(false);
  WordSearch::BaseGamePlayModel& level = *_gameViewModel->GamePlayModel();
  Services::Get().Resolve<TrackingManager>()->LevelStart(player.Level, player.Level, level.IsOldLevel(), false,
                                                         level.GetMaxWordCount());
  // The game was killed between storing the last word and raising the level.
  if (level.GetUnsolvedWordCount() == 0) level.CheckLevelStatus();
}

void WordSearchScreenController::OnGameTransitionInComplete() {
  IsScreenReady = true;
  OnGameTransitionInCompleteEvent.Raise();
}

void WordSearchScreenController::ToggleBlockInput(bool active) {
  _blockInputBackground->SetActive(active);
}

// Saving

void WordSearchScreenController::OnUpdate() {
  if (std::exchange(_isSyncDue, false)) Save(true);
  _timer += Engine::Time::Delta();
  if (_timer <= kAutoSaveInterval) return;
  _timer -= kAutoSaveInterval;
  Save(false);
}

void WordSearchScreenController::Save(bool syncServer) {
  if (auto record = _gameViewModel ? _gameViewModel->SaveProgress() : std::nullopt) {
    SearchPlayer().OnSearchLevelProgressChange(std::move(*record), syncServer);
  }
}

void WordSearchScreenController::OnUseBoostSuccess() {
  // The bar pays after this call. Sending waits for that, so that the boost and its price are saved together.
  Save(false);
  _isSyncDue = true;
}

void WordSearchScreenController::OnFingerReleased(const std::string&, ConnectActionStatus status,
                                                  const WordSearch::TileViews&) {
  if (status != ConnectActionStatus::CORRECT_WORD) return;
  Save(true);
  ForceCompleteStackGameplayTutorial();
}

// Leaving

void WordSearchScreenController::OnBackKey() {
  if (_isGameEnded) {
    LogW("BackButton blocked because [WordSearchScreenController] is playing win animation");
    return;
  }
  Save(true);
  ListModeScreen::LeaveForHome(*this);
}

void WordSearchScreenController::OnWordSearchGameEndEvent(WordSearch::GameStatus status,
                                                          const WordSearch::BaseGamePlayModel& gamePlayModel) {
  const int level = SearchPlayer().WordSearchModel()->Level;
  Services::Get().Resolve<TrackingManager>()->LevelEnd(
      level, level, static_cast<std::int64_t>(gamePlayModel.TimePlayed()), !gamePlayModel.IsOldLevel(),
      gamePlayModel.TotalInvalidCombinations(), 0, gamePlayModel.TotalCombination(), gamePlayModel.GetMaxWordCount());
  SearchPlayer().WordSearchLevelUp();
  _isGameEnded = true;
  IsScreenReady = false;

  std::vector<std::string> wordList;
  for (const auto& word : gamePlayModel.Board().Words) wordList.push_back(Engine::ToUpper(word->Word()));
  StartCoroutine(ShowLevelEndScreen(std::move(wordList)));
  OnGameEnd.Raise(status, gamePlayModel, WordSearch::GameType::WORD_SEARCH);
}

Engine::Routine WordSearchScreenController::ShowLevelEndScreen(std::vector<std::string> wordList) {
  co_yield _gameViewModel->TransitionOut();
  Veltrane::IUIScreenManager& screens = *UIScreenManagerHandler::ResolveUIScreenManager();
  // The top bar stays in reach, and may have opened the shop.
  while (screens.TopScreen() != _uiScreen.Get() || screens.UpdatingStack()) co_yield Engine::Routine::NextFrame{};
  LevelEndScreenController::Open(_levelEndScreen.Get(), std::move(wordList),
                                 Method<&WordSearchScreenController::OnClickNextLevel>(this));
  screens.Hide(_uiScreen.Get(), false, false);
}

void WordSearchScreenController::OnClickNextLevel(LevelEndScreenController& levelEndScreenController) {
  Veltrane::UIScreenManagerExtension::CloseScreenOf(levelEndScreenController);
  UIScreenManagerHandler::ResolveUIScreenManager()->Show(_uiScreen.Get());
}

// Tutorial and developer commands

void WordSearchScreenController::OnSearchGameplayTutorialStarted() {
  _isSearchGameplayTutorialActive = true;
  if (_gameViewModel) _gameViewModel->OnSearchGameplayTutorialStarted();
}

void WordSearchScreenController::ForceCompleteStackGameplayTutorial() {
  if (!_isSearchGameplayTutorialActive) return;
  Services::Get().Resolve<Veltrane::ITutorialManager>()->ForceComplete(kSearchGameplayTutorialName);
  OnTutorialEnded();
}

void WordSearchScreenController::OnTutorialEnded() {
  _isSearchGameplayTutorialActive = false;
  if (_gameViewModel) _gameViewModel->StopWordHintForTutorial();
}

void WordSearchScreenController::CheatSolveOneWord() {
  if (_gameViewModel) _gameViewModel->CheatSolveOneWord();
}

void WordSearchScreenController::CheatWinLevel() {
  if (_gameViewModel) _gameViewModel->CheatWinLevel();
}

}  // namespace Zelkin
