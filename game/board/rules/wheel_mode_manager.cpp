/*
 * Gives the defaults for board size and extra time, and ties initialization stages to one level's
 * rules. Each registration stores its own undo action for Stop to run.
 */
#include "game/board/rules/wheel_mode_manager.h"

#include "game/board/context/board_context.h"
#include "game/model/config/game_config.h"

namespace Zelkin {

int WheelModeManager::RowsToDisplayCount() const {
  return _board.LevelModel->Rows;
}

int WheelModeManager::ColumnsToDisplayCount() const {
  return _board.LevelModel->Columns;
}

int WheelModeManager::GetExtraTimeAfterReplaying() const {
  return _board.GameConfig().GetGlobal("replay_time_level_extra_time").ToInt();
}

void WheelModeManager::RegisterOnStartInitManager(OnBaseBoardStartInitManager& stage) {
  auto& stages = _board.BaseBoardInitializationManager;
  stages.RegisterOnStartInitManager(stage);
  // The stage is held by reference, so it must live until Stop has run.
  AddOnStopAction([&stages, &stage] { stages.RemoveOnStartInitManager(stage); });
}

void WheelModeManager::RegisterOnInitializedManager(OnBaseBoardInitializedManager& stage) {
  auto& stages = _board.BaseBoardInitializationManager;
  stages.RegisterOnInitializedManager(stage);
  AddOnStopAction([&stages, &stage] { stages.RemoveOnInitializedManager(stage); });
}

void WheelModeManager::Stop() {
  // Taking the list out first makes a second Stop do nothing.
  for (const Engine::Action& action : std::exchange(_stopActions, {})) action();
}

}  // namespace Zelkin
