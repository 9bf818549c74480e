/*
 * Switches the stacked board into a tutorial's mode and back. BeginNow finds the board, remembers
 * it and passes it to the derived Begin; End passes the remembered board to Undo.
 */
#include "game/tutorials/observers/board_tutorial_observers.h"

#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/board/scene/board_scene_controller.h"

namespace Zelkin {

void BoardTutorialObserver::BeginNow() {
  _boardSceneController = Veltrane::UIScreenManagerExtension::FindStacked<BoardSceneController>();
  if (_boardSceneController) Begin(*_boardSceneController);
}

void BoardTutorialObserver::End() {
  // Emptying the field before the call makes a second End do nothing, as when a reset follows
  // completion.
  if (const auto scene = std::exchange(_boardSceneController, nullptr)) Undo(*scene);
}

void BoardTutorialObserver::Undo(BoardSceneController& scene) {
  scene.OnTutorialEnded();
}

void CrosswordCrossedTutorialObserver::Begin(BoardSceneController& scene) {
  scene.OnCrosswordCrossedTutorialStarted();
}

void UncrossedTutorialObserver::Begin(BoardSceneController& scene) {
  scene.OnUnCrossed_CrossedTutorialStarted();
}

void TriviaTutorialObserver::Begin(BoardSceneController& scene) {
  scene.OnTriviaTutorialStarted();
  // Begin runs at every step, but the same board is paused once, so that one resume is enough.
  if (_pausedScene.Get() == &scene) return;
  scene.PauseTriviaTimer();
  _pausedScene = &scene;
}

void TriviaTutorialObserver::Undo(BoardSceneController& scene) {
  BoardTutorialObserver::Undo(scene);
  // Resumes only a countdown that this observer has paused.
  if (std::exchange(_pausedScene, nullptr)) scene.ResumeTriviaTimer();
}

void CrossedUncrossedTutorialObserver::Begin(BoardSceneController& scene) {
  scene.OnQuarrickedTutorialStarted();
}

}  // namespace Zelkin
