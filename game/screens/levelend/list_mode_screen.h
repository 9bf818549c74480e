#pragma once

#include <string>
#include <vector>

#include "engine/object/event.h"
#include "framework/ui/screens/actions/back_key_handler.h"
#include "framework/ui/screens/ui_screen.h"
#include "game/ui/tutorial/stable_for_tutorial.h"

namespace Zelkin {

class TrackingManager;

/// The screen of a mode whose levels are the rows of a table: word search and the word stacks. Whenever it is shown, it
/// starts the player's current level, or goes on with it from its record. A won level is paid and moves the player on;
/// then this screen waits, hidden, under the level end, whose play button shows it again.
class ListModeScreen : public Engine::Component,
                       public Veltrane::IBackKeyHandler,
                       public IStableForTutorialVerifierComponent {
 public:
  static void Describe(Engine::TypeBuilder<ListModeScreen>& type);

  /// From the end of a level's entrance to its win.
  bool IsScreenReady = false;
  bool IsStableForTutorial() const override { return IsScreenReady; }
  Engine::Event<> OnGameTransitionInCompleteEvent;

  Veltrane::UIScreen& UIScreen() const { return Host().Need<Veltrane::UIScreen>(); }

  /// Says that more levels are coming when there is none to play, and leads home from there.
  void StartGame();
  /// Saves and goes home. Refused while a won level ends.
  bool OnBackKey() override;

  // The tutorials that teach to find a word
  /// Shows how to trace one; at each of their steps.
  void OnStackGameplayTutorialStarted();
  /// A word was found: completes the next of them if they have started.
  void ForceCompleteStackGameplayTutorial();
  /// Removes the hand, and what it points at is as before.
  void OnTutorialEnded() { HideTutorialHand(); }

 protected:
  /// What tracking hears of a won level.
  struct LevelFigures {
    std::int64_t TimePlayed = 0;  // seconds
    int InvalidCombinations = 0, BonusWords = 0, TotalCombinations = 0;
  };

  /// The tutorials are completed in this order.
  explicit ListModeScreen(std::vector<const char*> tutorials) : _tutorials(std::move(tutorials)) {}
  void OnAwake() override;
  void OnEnable() override { IsScreenReady = false; }  // a level that was hidden enters anew

  // What the kinds of game differ in
  /// Starts a level or goes on with it, and tells TrackLevelStart. False when its row cannot be played.
  virtual bool StartLevel(int level) = 0;
  /// There is a level that is not won yet.
  virtual bool IsPlaying() const = 0;
  /// Keeps the level in play, if there is one, for the next time that this screen is shown.
  virtual void SaveLevel() = 0;
  virtual Engine::Routine TransitionOut() = 0;
  virtual void ShowTutorialHand() = 0;
  virtual void HideTutorialHand() = 0;

  // What the game reports
  void TrackLevelStart(bool isResumed, std::size_t wordCount);
  void OnGameTransitionInComplete();
  /// Once the level is paid, and before it leaves, `onPaid` runs.
  void OnLevelWon(const LevelFigures& figures, std::vector<std::string> words, const Engine::Action& onPaid = {});

 private:
  void OnScreenShown(Veltrane::UIScreen& screen);
  static void ShowComingSoon();
  Engine::Routine ShowLevelEndScreen(std::vector<std::string> words);

  Engine::Ref<Veltrane::UIScreen> _levelEndScreen;
  Engine::Ref<TrackingManager> _trackingManager;
  std::vector<const char*> _tutorials;
  bool _isTutorialActive = false;
  int _level = 0;             // the one in play
  bool _isResumed = false;    // it was started from a record
  Engine::Routine _levelEnd;  // from its win until the level end is there
};

}  // namespace Zelkin
