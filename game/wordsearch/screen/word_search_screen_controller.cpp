/*
 * Runs the word search screen around one game view, which is created for the first level and
 * reused for later ones. The view reports back through three callbacks and a finger event, which
 * lead to saves, tutorial progress and the win flow. Progress passes from the view through Save
 * into the player's word search model: on a timer, after a boost and after a correct word. The
 * input blocker goes up when the view leaves and is lifted by the next level that starts.
 */
#include "game/wordsearch/screen/word_search_screen_controller.h"

#include "engine/frame/loop.h"
#include "engine/ui/layout/layouts.h"
#include "framework/core/services/services.h"
#include "game/features/progress/player_model_providers.h"
#include "game/model/wordsearch/wsr_level_model.h"
#include "game/wordsearch/board/board_view_model.h"
#include "game/wordsearch/rules/base_game_play_model.h"

namespace Zelkin {

using Engine::Method;

namespace {

constexpr float kAutoSaveInterval = 5;

PlayerWordSearchModelProvider& SearchPlayer() {
  return *Veltrane::Services::Get().Resolve<PlayerWordSearchModelProvider>();
}

}  // namespace

void WordSearchScreenController::Describe(Engine::TypeBuilder<WordSearchScreenController>& type) {
  using Self = WordSearchScreenController;
  type.Base<ListModeScreen>()
      .Field("blockInputBackground", &Self::_blockInputBackground)
      .Field("wordSearchGamePrefab", &Self::_wordSearchGamePrefab)
      .Operation("CheatSolveOneWord", &Self::CheatSolveOneWord)
      .Operation("CheatWinLevel", &Self::CheatWinLevel);
}

bool WordSearchScreenController::StartLevel(int level) {
  using Self = WordSearchScreenController;
  if (!_gameViewModel) CreateGameView();
  const bool hasStarted =
      _gameViewModel->StartLevel(level, SearchPlayer().WordSearchModel()->OldSearchLevelProgress,
                                 {.OnGameEnd = Method<&Self::OnWordSearchGameEndEvent>(this),
                                  .OnUseBoostSuccess = Method<&Self::OnUseBoostSuccess>(this),
                                  .OnTransitionInComplete = Method<&Self::OnGameTransitionInComplete>(this)});
  // A refused start leaves the blocker as it was and tracks nothing.
  if (!hasStarted) return false;
  // Undoes the block that TransitionOut put up when the former level left.
  ToggleBlockInput(false);
  WordSearch::BaseGamePlayModel& game = *_gameViewModel->GamePlayModel();
  TrackLevelStart(game.IsOldLevel(), game.Board().Words.size());
  // An error in the frame of the last word kept the level from being won.
  if (game.GetUnsolvedWordCount() == 0) game.CheckLevelStatus();
  return true;
}

void WordSearchScreenController::CreateGameView() {
  _gameViewModel = &Instantiate(*_wordSearchGamePrefab, &Transform());
  _gameViewModel->Board().OnFingerReleasedEvent += Method<&WordSearchScreenController::OnFingerReleased>(this);
  // Later siblings are drawn on top, so the blocker must come after the new view to cover it.
  _blockInputBackground->Transform().SetAsLastSibling();
  Engine::Layouts::Get().Rebuild(*Engine::RectTransform::Of(&_gameViewModel->Transform()));
}

bool WordSearchScreenController::IsPlaying() const {
  // A view without a play model has no level in play, so both are asked for.
  return _gameViewModel && _gameViewModel->GamePlayModel();
}

void WordSearchScreenController::ToggleBlockInput(bool active) {
  _blockInputBackground->SetActive(active);
}

// Saving

void WordSearchScreenController::OnUpdate() {
  _timer += Engine::Time::Delta();
  if (_timer <= kAutoSaveInterval) return;
  // Subtracting keeps the excess: at 5.02 seconds the save runs and 0.02 counts towards the next
  // one.
  _timer -= kAutoSaveInterval;
  Save(false);
}

void WordSearchScreenController::Save(bool syncServer) {
  // Without a view, or when the view has no record to give, nothing is stored.
  if (auto record = _gameViewModel ? _gameViewModel->SaveProgress() : std::nullopt) {
    SearchPlayer().OnSearchLevelProgressChange(std::move(*record), syncServer);
  }
}

void WordSearchScreenController::OnUseBoostSuccess() {
  Save(false);  // the bar pays later in this frame, so the boost and its price are saved together
}

void WordSearchScreenController::OnFingerReleased(const std::string&, ConnectActionStatus status,
                                                  const WordSearch::TileViews&) {
  // Other results neither save nor complete the tutorial.
  if (status != ConnectActionStatus::CORRECT_WORD) return;
  Save(true);
  ForceCompleteStackGameplayTutorial();
}

// Winning

void WordSearchScreenController::OnWordSearchGameEndEvent(WordSearch::GameStatus status,
                                                          const WordSearch::BaseGamePlayModel& gamePlayModel) {
  std::vector<std::string> words;
  for (const std::string& word : gamePlayModel.LevelDataModel().WordList) {
    // An update may have added words to a level that was begun before.
    if (gamePlayModel.HasThisWord(word)) words.push_back(Engine::ToUpper(word));
  }
  // The cast cuts off any fraction, so 61.9 becomes 61. The lambda refers to the arguments of this
  // call, so it has to run before this method returns.
  OnLevelWon({.TimePlayed = static_cast<std::int64_t>(gamePlayModel.TimePlayed()),
              .InvalidCombinations = gamePlayModel.TotalInvalidCombinations(),
              .TotalCombinations = gamePlayModel.TotalCombination()},
             std::move(words), [&] { OnGameEnd.Raise(status, gamePlayModel, WordSearch::GameType::WORD_SEARCH); });
}

Engine::Routine WordSearchScreenController::TransitionOut() {
  // Goes up before the view starts to leave, so that input during the exit does not reach the
  // board.
  ToggleBlockInput(true);
  return _gameViewModel->TransitionOut();
}

// Tutorial and developer commands

void WordSearchScreenController::ShowTutorialHand() {
  // Needs an existing view, unlike the cheats below, which test for one first.
  _gameViewModel->OnSearchGameplayTutorialStarted();
}

void WordSearchScreenController::HideTutorialHand() {
  _gameViewModel->StopWordHintForTutorial();
}

void WordSearchScreenController::CheatSolveOneWord() {
  if (_gameViewModel) _gameViewModel->CheatSolveOneWord();
}

void WordSearchScreenController::CheatWinLevel() {
  if (_gameViewModel) _gameViewModel->CheatWinLevel();
}

}  // namespace Zelkin
