#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/ui/screens/actions/back_key_handler.h"
#include "framework/ui/screens/ui_screen.h"
#include "game/model/modes/game_type.h"

namespace Zelkin {

enum class ConnectActionStatus;
class PlayerStackModelProvider;
class WSGameViewModelBase;
class WSLevelModel;

/// A screen with a heap. Each time it is shown it starts the player's current level; after a win it pays, moves the
/// player on and waits, hidden, under the level end.
class WSScreenControllerBase : public Engine::Component, public Veltrane::IBackKeyHandler {
 public:
  static void Describe(Engine::TypeBuilder<WSScreenControllerBase>& type);

  GameType CurrentGameType = GameType::MAIN;
  /// From the end of a level's entrance to its win.
  bool IsScreenReady = false;
  Engine::Event<> OnGameTransitionInCompleteEvent;

  WSGameViewModelBase& ViewModel() const { return *_viewModel; }
  Veltrane::UIScreen& UIScreen() const { return *Host().GetComponent<Veltrane::UIScreen>(); }
  bool IsVideoAdsPowerUpAllowed() const { return true; }

  void StartGame();
  /// Saves and goes home. Refused while a won level ends.
  void OnBackKey() override;

  /// At each step of the two tutorials that teach the first words. A found word completes the one that is running.
  void OnStackGameplayTutorialStarted();
  void ForceCompleteStackGameplayTutorial();
  /// Removes the hand and the highlights.
  void OnTutorialEnded();

 protected:
  WSScreenControllerBase(const char* firstTutorial, const char* secondTutorial)
      : _tutorialNames{firstTutorial, secondTutorial} {}

  void OnAwake() override;

  virtual PlayerStackModelProvider& PlayerData() const = 0;
  /// Null for a level that is not there.
  virtual std::shared_ptr<WSLevelModel> GetLevel(int level) const = 0;
  virtual void BeforeChapterReward() {}

 private:
  void OnScreenShown(Veltrane::UIScreen&) { StartGame(); }
  void OnGameTransitionInComplete();
  void OnBoardChange();
  void OnFoundWord(ConnectActionStatus status, const std::string& word);
  void OnWordStackGameEndEvent();
  void TrackLevelEnd() const;
  void AddChapterReward();
  Engine::Routine ShowLevelEndScreen(std::vector<std::string> words);

  Engine::Ref<WSGameViewModelBase> _viewModel;
  Engine::Ref<Veltrane::UIScreen> _levelEndScreen;

  const char* _tutorialNames[2];
  std::shared_ptr<const WSLevelModel> _currentLevel;  // null between levels
  bool _isFirstTime = false;                          // it was started without a record
  bool _isStackGameplayTutorialActive = false;
};

}  // namespace Zelkin
