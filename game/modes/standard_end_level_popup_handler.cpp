/*
 * Decides what follows a finished board. A win leads to the celebration screen named by the
 * board's config, or straight to the next level if there is none. A failure leads to a popup that
 * gives the reason and replays the level.
 */
#include "game/modes/standard_end_level_popup_handler.h"

#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/board/controller/base_board_controller.h"
#include "game/board/scene/board_scene_controller.h"
#include "game/screens/levelend/generic_level_end_screen_controller.h"
#include "game/screens/levelend/won_level.h"

namespace Zelkin {

using Veltrane::UIScreenManagerExtension;

bool StandardEndLevelPopupHandler::CanPlayNextLevel(BaseBoardController& baseBoardController,
                                                    const LevelModel& levelModel, bool) const {
  // The provider is asked only if the level does not send the player back to the map. The first
  // model of the next level, index 0, has to exist.
  return !levelModel.SharedData->BackToMapOnFinish &&
         baseBoardController.EventModeHandlers->LevelProvider->GetLevel(levelModel.Level + 1, 0);
}

void StandardEndLevelPopupHandler::ShowNewLevelEndPopup(BaseBoardController& baseBoardController,
                                                        const BoardConfigData& config, BoardResult result,
                                                        std::vector<std::string> wordlist) {
  BoardSceneController& scene = baseBoardController.BoardSceneController;
  // The popup is handed to WhenOnTop instead of being opened here, so it waits for the board's
  // scene to be on top.
  if (result != BoardResult::Success) return UIScreenManagerExtension::WhenOnTop(scene, [&scene] { ShowPopup(scene); });
  if (!config.GenericEndLevelScreen) return scene.PlayNextLevel();
  // Moving on is passed along as a callback; it is not called here.
  WonLevel::Celebrate(scene, config.GenericEndLevelScreen.Get(), std::move(wordlist),
                      Engine::Method<&BoardSceneController::PlayNextLevel>(&scene));
}

void StandardEndLevelPopupHandler::ShowPopup(BoardSceneController& scene) {
  const std::string reason = scene.BaseBoardController().LevelModel->SharedData->ModeLoseTid();
  const GenericLevelEndScreenController::PlayAction replay =
      Engine::Tied(&scene, [&scene](GenericLevelEndScreenController& levelEnd) {
        // The popup is closed before the replay starts, so it does not stay over the new board.
        UIScreenManagerExtension::CloseScreenOf(levelEnd);
        scene.ReplayCurrentLevel();
      });
  // The callback holds copies of the reason and the action, since it may run after this method has
  // returned.
  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(
      Veltrane::UIScreen::Load("screens/level_failed"), false, [replay, reason](Veltrane::UIScreen& screen) {
        screen.Host().Need<GenericLevelEndScreenController>().Init(reason, replay);
      });
}

}  // namespace Zelkin
