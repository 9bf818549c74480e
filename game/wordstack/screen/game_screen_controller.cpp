/*
 * Looks up the two data sources of the stack screen among the registered services at each call:
 * the player's record, and the level of a given number, which is null if there is none.
 */
#include "game/wordstack/screen/game_screen_controller.h"

#include "framework/core/services/services.h"
#include "game/features/progress/player_model_providers.h"
#include "game/model/providers/levels_providers.h"
#include "game/model/wordstack/ws_level_model.h"

namespace Zelkin {

PlayerStackModelProvider& GameScreenController::PlayerData() const {
  return *Veltrane::Services::Get().Resolve<PlayerWordStackModelProvider>();
}

std::shared_ptr<const WSLevelModel> GameScreenController::GetLevel(int level) const {
  return Veltrane::Services::Get().Resolve<StackLevelsProvider>()->GetStackLevel(level);
}

}  // namespace Zelkin
