/*
 * Declares the word search screen, which fills in the hooks of ListModeScreen for starting, saving
 * and leaving a level. The game itself lives in a view made from the prefab, and the private
 * handlers turn its callbacks into saves and the OnGameEnd event.
 */
#pragma once

#include <string>
#include <vector>

#include "game/model/words/word_validation.h"
#include "game/screens/levelend/list_mode_screen.h"
#include "game/wordsearch/screen/word_search_game_view_model.h"

namespace Zelkin {

namespace WordSearch {
// Only named in a handler's parameter type, so a declaration is enough here.
class BoardTileViewModel;
}

/// The screen of word search.
class WordSearchScreenController final : public ListModeScreen {
 public:
  static void Describe(Engine::TypeBuilder<WordSearchScreenController>& type);
  WordSearchScreenController() : ListModeScreen({"TutorialSearchGameplay"}) {}

  // Raised from the callback handed to OnLevelWon, not directly when the view reports the end.
  Engine::Event<WordSearch::GameStatus, const WordSearch::BaseGamePlayModel&, WordSearch::GameType> OnGameEnd;

  /// Null until the screen was first shown.
  WordSearchGameViewModel* GameViewModel() const { return _gameViewModel.Get(); }
  /// Stores the level in play in the player model; `syncServer` also sends it.
  void Save(bool syncServer);
  void ToggleBlockInput(bool active);
  void OnSearchGameplayTutorialStarted() { OnStackGameplayTutorialStarted(); }

  void CheatSolveOneWord();
  void CheatWinLevel();

 private:
  bool StartLevel(int level) override;
  bool IsPlaying() const override;
  // Saves asked for by the base also go to the server, unlike the timed ones.
  void SaveLevel() override { Save(true); }
  Engine::Routine TransitionOut() override;
  void ShowTutorialHand() override;
  void HideTutorialHand() override;

  void OnUpdate() override;
  void CreateGameView();
  void OnUseBoostSuccess();
  void OnFingerReleased(const std::string& word, ConnectActionStatus status,
                        const std::vector<Engine::Ref<WordSearch::BoardTileViewModel>>& tiles);
  void OnWordSearchGameEndEvent(WordSearch::GameStatus status, const WordSearch::BaseGamePlayModel& gamePlayModel);

  Engine::Ref<Engine::SceneObject> _blockInputBackground;
  // The template that CreateGameView copies into _gameViewModel.
  Engine::Ref<WordSearchGameViewModel> _wordSearchGamePrefab;

  Engine::Ref<WordSearchGameViewModel> _gameViewModel;
  float _timer = 0;  // seconds since the last automatic save
};

}  // namespace Zelkin
