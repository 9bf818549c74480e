/*
 * Fits a trivia round to the shared board. One bundle hands the base class the handlers of a
 * round, among them those that end it, provide its levels and make its wheel mode, and Round()
 * gives typed access to the level provider inside.
 */
#include "game/trivia/screens/trivia_mode_handlers.h"

#include "game/board/scene/board_scene_controller.h"
#include "game/trivia/round/trivia_board_controller.h"
#include "game/trivia/round/trivia_level_provider.h"
#include "game/trivia/round/trivia_wheel_mode_manager.h"
#include "game/trivia/screens/trivia_end_level_popup_controller.h"

namespace Zelkin {

void TriviaEndLevelPopupHandler::ShowNewLevelEndPopup(BaseBoardController& baseBoardController, const BoardConfigData&,
                                                      BoardResult result, std::vector<std::string>) {
  if (result != BoardResult::Success) return baseBoardController.BoardSceneController.QuitLevel(false);
  // The cast to a reference throws std::bad_cast on another kind of board, so this handler belongs
  // only with a TriviaBoardController.
  TriviaEndLevelPopupController::SpawnPopup(dynamic_cast<TriviaBoardController&>(baseBoardController));
}

std::shared_ptr<WheelModeManager> TriviaGameModeFactory::CreateGameModeManager(
    const LevelModel&, BaseBoardController& baseBoardController) {
  return std::make_shared<TriviaWheelModeManager>(baseBoardController);
}

TriviaModeHandlers::TriviaModeHandlers()
    : EventModeHandlers(std::make_shared<TriviaSaveLevelHandler>(), std::make_shared<TriviaEndLevelPopupHandler>(),
                        std::make_shared<TriviaLevelProvider>(), std::make_shared<TriviaSaveLevelHandler>(),
                        std::make_shared<StandardMusicHandler>(), std::make_shared<TriviaBoardModifier>(),
                        std::make_shared<TriviaGameModeFactory>(), std::make_shared<EmptyContentHandler>()) {}

// The cast is unchecked and relies on the constructor having passed a TriviaLevelProvider. Change
// both together.
TriviaLevelProvider& TriviaModeHandlers::Round() const {
  return static_cast<TriviaLevelProvider&>(*LevelProvider);
}

}  // namespace Zelkin
