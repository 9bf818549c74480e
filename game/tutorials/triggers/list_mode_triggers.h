/*
 * Tells when tutorials of the word search and stack modes may begin. The ready triggers pick a
 * screen type and leave the rest to their base, the word and level end triggers are polled through
 * IsMet, and the bonus word trigger listens to its manager between Start and Reset.
 */
#pragma once

#include "game/screens/levelend/level_end_screen_controller.h"
#include "game/tutorials/triggers/progress_triggers.h"
#include "game/tutorials/triggers/screen_triggers.h"
#include "game/wordsearch/screen/word_search_screen_controller.h"
#include "game/wordstack/crossed/stack_crossed_screen_controller.h"
#include "game/wordstack/screen/game_screen_controller.h"
#include "game/wordstack/screen/ws_game_view_model_base.h"

namespace Zelkin {

class BonusWordManager;

// Names only the screen; the event and the test of readiness stay those of the base.
class IsWordSearchScreenReadyTrigger final : public ScreenReadyTrigger<WordSearchScreenController> {
 public:
  static void Describe(Engine::TypeBuilder<IsWordSearchScreenReadyTrigger>& type) {
    type.Mark(GameTriggerLabel("Triggers when word search gameplay screen finish all intro animation"));
  }
};

/// Of STACKS.
class IsGameScreenReadyTrigger final : public ScreenReadyTrigger<GameScreenController> {
 public:
  static void Describe(Engine::TypeBuilder<IsGameScreenReadyTrigger>& type) {
    type.Mark(GameTriggerLabel("Triggers when word stack gameplay screen finish all intro animation"));
  }
};

// Looks for another screen type than the STACKS trigger, though both carry the same label text, so
// tell them apart by class.
class IsStackCrossedScreenReadyTrigger final : public ScreenReadyTrigger<StackCrossedScreenController> {
 public:
  static void Describe(Engine::TypeBuilder<IsStackCrossedScreenReadyTrigger>& type) {
    type.Mark(GameTriggerLabel("Triggers when word stack gameplay screen finish all intro animation"));
  }
};

/// One word is found, and the player is idle.
template <class Screen>
class FirstWordOfHeapTrigger : public ScreenPollingTrigger<Screen> {
  // The count must be exactly one: if a second word is found before the player falls idle, the
  // count of 2 fails however long the player then waits.
  bool IsMet(Screen& screen) const override {
    return screen.ViewModel().GetWordsFoundOnCurrentLevel() == 1 && IsPlayerIdle(screen.Host());
  }
};

class IsFirstWordFromStacksLevelCompleted final : public FirstWordOfHeapTrigger<GameScreenController> {
 public:
  static void Describe(Engine::TypeBuilder<IsFirstWordFromStacksLevelCompleted>& type) {
    type.Mark(GameTriggerLabel("Triggers when first word of level is completed"));
  }
};

// Applies the same test to the crossed screen, whose view model must offer the same word count.
class IsFirstWordFromStackCrossedLevelCompleted final : public FirstWordOfHeapTrigger<StackCrossedScreenController> {
 public:
  static void Describe(Engine::TypeBuilder<IsFirstWordFromStackCrossedLevelCompleted>& type) {
    type.Mark(GameTriggerLabel("Triggers when first word of level is completed"));
  }
};

class IsLevelEndNextButtonActiveTrigger final : public ScreenPollingTrigger<LevelEndScreenController> {
 public:
  static void Describe(Engine::TypeBuilder<IsLevelEndNextButtonActiveTrigger>& type) {
    type.Mark(GameTriggerLabel("Triggers when play button active on stack level end screen"));
  }

 private:
  // Looks at the button alone, not at the mode that was played.
  bool IsMet(LevelEndScreenController& levelEnd) const override { return levelEnd.IsPlayButtonShown(); }
};

/// A bonus word has flown to its button.
class CanStartBonusWordTutorialTrigger final : public Veltrane::BaseTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<CanStartBonusWordTutorialTrigger>& type) {
    type.Mark(GameTriggerLabel("Triggers when player found the first bonus word"));
  }
  // Bonus words are not counted: the first animation to end after this call completes the trigger,
  // whether or not others ended before.
  void Start() override;
  void Reset() override;

 private:
  // Set from Start until Reset, so that the action is removed from the same manager that received
  // it.
  Engine::Ref<BonusWordManager> _bonusWordManager;
};

}  // namespace Zelkin
