/*
 * Moves on from a finished level without opening a popup: success starts the next level, and any
 * other result replays the current one. CanPlayNextLevel separately answers whether there is a
 * level to go on to.
 */
#include "game/board/handlers/standard_end_level_popup_handler.h"

#include "game/board/controller/base_board_controller.h"
#include "game/board/scene/board_scene_controller.h"

namespace Zelkin {

bool StandardEndLevelPopupHandler::CanPlayNextLevel(BaseBoardController& baseBoardController,
                                                    const LevelModel& levelModel, bool) const {
  // Variant 0 of the following level is requested only if this level does not return to the map.
  // GetLevel gives null for an unknown level, so the last level yields false.
  return !levelModel.SharedData->BackToMapOnFinish &&
         baseBoardController.EventModeHandlers->LevelProvider->GetLevel(levelModel.Level + 1, 0);
}

void StandardEndLevelPopupHandler::ShowNewLevelEndPopup(BaseBoardController& baseBoardController,
                                                        const BoardConfigData&, BoardResult result,
                                                        std::vector<std::string>) {
  PlayOn(baseBoardController.BoardSceneController, result);
}

void StandardEndLevelPopupHandler::PlayOn(BoardSceneController& scene, BoardResult result) {
  result == BoardResult::Success ? scene.PlayNextLevel() : scene.ReplayCurrentLevel();
}

}  // namespace Zelkin
