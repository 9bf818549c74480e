#pragma once

#include <memory>

#include "game/features/boosts/game_view_model.h"
#include "game/wordstack/heap/ws_letter_board_view_model.h"

namespace Zelkin {

class BoostViewModel;
class GUITutorialHandController;
class PlayerStackModel;
class WSComboViewModel;
class WSConnectingWordViewModel;
class WSLevelModel;
struct WSLevelBoostConfig;

/// The game of a screen with a heap: it owns the level's rules, wires them to the views and counts the time played.
/// A derived class says where found words go.
class WSGameViewModelBase : public Engine::Component, public IGameViewModel {
 public:
  static void Describe(Engine::TypeBuilder<WSGameViewModelBase>& type);
  static constexpr int SAVE_PROGRESS_INTERVAL = 10;

  /// What the screen hears of a level.
  struct Listeners {
    Engine::Action OnGameEnd;
    /// A word of the level, or a bonus word.
    Engine::Callback<void(ConnectActionStatus, const std::string&)> OnFoundWord;
    /// Something has happened that must be saved.
    Engine::Action OnBoardChange;
    Engine::Action OnTransitionInComplete;
  };

  /// Goes on from the player's record if that is of this level. A record with all words solved ends the level at once.
  void StartLevel(std::shared_ptr<const WSLevelModel> levelModel, PlayerStackModel& player, Listeners listeners,
                  const WSLevelBoostConfig& boostConfig);

  /// Null before the first level.
  WordStackGameManager* Rules() const { return _wordStackGameManager.get(); }
  WSLetterBoardViewModel& LetterBoard() const { return *_letterBoardViewModel; }
  WSConnectingWordViewModel& ConnectingWordViewModel() const { return *_connectingWordViewModel; }
  /// The boost's item in the bar, or null.
  Engine::RectTransform* GetBoostViewModel(CommodityType type) const;
  int GetWordsFoundOnCurrentLevel() const;
  WSLetterBoardViewModel::PuzzleBoardState GetPuzzleBoardState() const { return _letterBoardViewModel->State(); }
  void Shuffle() { UseBoost(CommodityType::BOOST_SHUFFLE); }

  /// Once the heap rests: lifts a word that can be read and shows a hand that traces it, in place of an earlier one.
  void OnStackGameplayTutorialStarted();
  void OnStackGameplayTutorialCompleted();

  Engine::Routine TransitionOut() override;
  std::optional<WSLevelProgressDataModel> Save() override;
  void CheatSolveOneWord() override;
  void CheatWinLevel() override { OnLevelWin(); }
  std::string GetGameTitle() override;
  UseBoostErrorCode UseBoost(CommodityType type) override;
  Engine::Label* GetConnectWordTextUI() override;

 protected:
  void OnAwake() override;
  void OnEnable() override;
  void OnDisable() override;

  /// The rules are there. Sooner or later it calls BuildHeap.
  virtual void ShowLevel(bool isResumed) = 0;
  void BuildHeap();
  virtual void OnLetterBoardTransitionInComplete();
  virtual void OnLetterBoardChange(WSPuzzleActions actions);
  virtual void OnDestroyLetters(const std::vector<std::string>& words, const WSLetterBoardViewModel::Tiles& tiles) = 0;
  virtual void OnBolt(const WSBoltWords&) {}
  /// Lets the views of the derived class leave.
  virtual void HideLevel() = 0;

  Engine::Ref<WSComboViewModel> _comboViewModel;  // may be null

 private:
  /// There are rules, and the heap shows them.
  bool IsPlaying() const { return Rules() && GetPuzzleBoardState() != WSLetterBoardViewModel::PuzzleBoardState::NONE; }
  Engine::Routine UpdateTimePlayed(Engine::Ref<PlayerStackModel> player);
  Engine::Routine ShowTutorialWord();
  void OnUpdateSelectedLetters(const std::string& letters, ConnectActionStatus status, const std::string& word);
  void StopPlayedTimer() { StopCoroutine(_playedTimer); }
  void OnBoostViewTransitionInComplete() { _listeners.OnTransitionInComplete(); }
  void OnLevelWin();

  Engine::Ref<WSLetterBoardViewModel> _letterBoardViewModel;
  Engine::Ref<WSConnectingWordViewModel> _connectingWordViewModel;
  Engine::Ref<BoostViewModel> _boostViewModel;
  Engine::Ref<GUITutorialHandController> _tutorialHandGo;  // the template

  std::shared_ptr<WordStackGameManager> _wordStackGameManager;
  Listeners _listeners;
  Engine::Ref<GUITutorialHandController> _tutorialHandController;
  Engine::Routine _playedTimer, _tutorialWord;
  std::int64_t _timePlayed = 0;  // seconds
};

}  // namespace Zelkin
