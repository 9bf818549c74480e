/*
 * Decides when a tutorial on a board may begin, from the state of its BoardSceneController. The
 * ready triggers answer IsReady, and one of them also chooses the event to wait for; the polling
 * trigger answers IsMet.
 */
#pragma once

#include "game/board/controller/base_board_controller.h"
#include "game/board/crossword/crossword_word_controller.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/tutorials/triggers/progress_triggers.h"
#include "game/tutorials/triggers/screen_triggers.h"

namespace Zelkin {

/// The tiles of a board have come in.
class IsQuarrickScreenReadyTrigger final : public ScreenReadyTrigger<BoardSceneController> {
 public:
  static void Describe(Engine::TypeBuilder<IsQuarrickScreenReadyTrigger>& type) {
    type.Mark(GameTriggerLabel("Triggers when quarrick gameplay screen finish all intro animation"));
  }

 private:
  // The end of the tiles' entrance is announced by the board's controller, while readiness itself
  // is asked of the scene in IsReady.
  Engine::Event<>& ReadyEvent(BoardSceneController& scene) const override {
    return scene.BaseBoardController().EnterAnimationFinished;
  }
  bool IsReady(const BoardSceneController& scene) const override { return scene.IsStableForTutorial(); }
};

/// The boost bar of a board has come in.
class IsCrossedHintAnimtionTrigger : public ScreenReadyTrigger<BoardSceneController> {
 public:
  static void Describe(Engine::TypeBuilder<IsCrossedHintAnimtionTrigger>& type) { type.Mark(Label()); }

 protected:
  // Shared with the derived trigger, so that both carry the same mark.
  static Veltrane::TutorialTriggerAttribute Label() {
    return GameTriggerLabel("Triggers when hint's animation finished");
  }

 private:
  bool IsReady(const BoardSceneController& scene) const override { return scene.IsAnimationHintCompleted; }
};

// Adds no condition of its own: it is ready exactly when its base is.
class IsUncrossedHintAnimtionTrigger final : public IsCrossedHintAnimtionTrigger {
 public:
  static void Describe(Engine::TypeBuilder<IsUncrossedHintAnimtionTrigger>& type) {
    type.Base<IsCrossedHintAnimtionTrigger>().Mark(Label());
  }
};

/// A word was found, but not the last, the next clue is in view, and the player is idle.
class IsFirstWordFromCrosswordCompleted final : public ScreenPollingTrigger<BoardSceneController> {
 public:
  static void Describe(Engine::TypeBuilder<IsFirstWordFromCrosswordCompleted>& type) {
    type.Mark(GameTriggerLabel(""));
  }

 private:
  bool IsMet(BoardSceneController& scene) const override {
    const BoardContext& board = scene.BaseBoardController();
    // More than one word may have been found: on a board of five, one to four pass, none or all
    // five do not.
    if (board.WordsFound.empty() || board.RemainingWords() == 0 || !IsPlayerIdle(scene.Host())) return false;
    const auto* clue = scene.CrosswordWordController();
    // A board without a clue controller has no clue to wait for. With one, the selected row's word
    // must still be open, so while the selection rests on a solved word the trigger keeps waiting.
    return !clue || !board.IsWordAlreadyFound(clue->CurrentSelectedRowWord());
  }
};

}  // namespace Zelkin
