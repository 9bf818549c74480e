#include "game/wordsearch/screen/word_search_screen_controller.h"

#include "engine/frame/loop.h"
#include "engine/ui/layout/layouts.h"
#include "framework/core/services/services.h"
#include "framework/tutorial/contracts.h"
#include "game/features/progress/player_model_providers.h"
#include "game/model/tracking/tracking_manager.h"
#include "game/screens/levelend/list_mode_screen.h"
#include "game/ui/navigation/home_screen_loader.h"
#include "game/wordsearch/board/board_view_model.h"
#include "game/wordsearch/rules/base_game_play_model.h"

namespace Zelkin {

using Engine::Method;
using Veltrane::Services;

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
  Host().GetComponent<Veltrane::UIScreen>()->Shown += Method<&WordSearchScreenController::OnScreenShown>(this);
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
    return ListModeScreen::ShowComingSoon();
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
  Save(false);  // the bar pays after this call, and then writes the boost and its price to the disk together
}

void WordSearchScreenController::OnFingerReleased(const std::string&, ConnectActionStatus status,
                                                  const WordSearch::TileViews&) {
  if (status != ConnectActionStatus::CORRECT_WORD) return;
  Save(true);
  ForceCompleteStackGameplayTutorial();
}

// Leaving

void WordSearchScreenController::OnBackKey() {
  if (_isGameEnded) return;
  Save(true);
  HomeScreenLoader::ReturnHome();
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
  co_yield ListModeScreen::ShowLevelEndScreen(this, _levelEndScreen, std::move(wordList));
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
