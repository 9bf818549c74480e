#pragma once

#include <string>
#include <vector>

#include "framework/ui/screens/actions/back_key_handler.h"
#include "framework/ui/screens/ui_screen.h"
#include "game/model/words/word_validation.h"
#include "game/wordsearch/screen/word_search_game_view_model.h"

namespace Zelkin {

namespace WordSearch {
class BoardTileViewModel;
}

/// The screen of word search. Whenever it is shown without a level in play it starts the player's current one; it
/// saves that level, and leads from its win through the level end to the next.
class WordSearchScreenController final : public Engine::Component, public Veltrane::IBackKeyHandler {
 public:
  static void Describe(Engine::TypeBuilder<WordSearchScreenController>& type);

  /// False from the start of a level until the board and the boost bar have entered.
  bool IsScreenReady = false;
  Engine::Event<> OnGameTransitionInCompleteEvent;
  Engine::Event<WordSearch::GameStatus, const WordSearch::BaseGamePlayModel&, WordSearch::GameType> OnGameEnd;

  /// Null until the screen was first shown.
  WordSearchGameViewModel* GameViewModel() const { return _gameViewModel.Get(); }
  /// Stores the level in play in the player model; `syncServer` also sends it.
  void Save(bool syncServer);
  void ToggleBlockInput(bool active);
  /// Saves and leaves for home, except while a win is being celebrated.
  void OnBackKey() override;

  /// Shows how to trace a word. The next correct word completes the tutorial.
  void OnSearchGameplayTutorialStarted();
  void ForceCompleteStackGameplayTutorial();
  /// Removes the hand and its line.
  void OnTutorialEnded();

  void CheatSolveOneWord();
  void CheatWinLevel();

  // Called by the game view model
  void OnGameTransitionInComplete();
  void OnUseBoostSuccess();
  void OnWordSearchGameEndEvent(WordSearch::GameStatus status, const WordSearch::BaseGamePlayModel& gamePlayModel);

 protected:
  void OnAwake() override;

 private:
  void OnUpdate() override;
  void OnScreenShown(Veltrane::UIScreen& screen);
  void CreateGameView();
  void StartGame();
  void OnFingerReleased(const std::string& word, ConnectActionStatus status,
                        const std::vector<Engine::Ref<WordSearch::BoardTileViewModel>>& tiles);
  Engine::Routine ShowLevelEndScreen(std::vector<std::string> wordList);

  Engine::Ref<Engine::SceneObject> _blockInputBackground;
  Engine::Ref<WordSearchGameViewModel> _wordSearchGamePrefab;
  Engine::Ref<Veltrane::UIScreen> _levelEndScreen;

  Engine::Ref<WordSearchGameViewModel> _gameViewModel;
  float _timer = 0;  // seconds since the last automatic save
  bool _isGameEnded = false;
  bool _isSearchGameplayTutorialActive = false;
};

}  // namespace Zelkin
