/*
 * Supplies the shared word stack screen with the data of the crossed mode: the player's progress
 * and the levels, both looked up in the services on each call, so nothing is held here.
 */
#include "game/wordstack/crossed/stack_crossed_screen_controller.h"

#include "framework/core/services/services.h"
#include "game/features/progress/player_model_providers.h"
#include "game/model/providers/levels_providers.h"
#include "game/model/wordstack/ws_level_model.h"

namespace Zelkin {

PlayerStackModelProvider& StackCrossedScreenController::PlayerData() const {
  return *Veltrane::Services::Get().Resolve<PlayerWordStackCrossedModelProvider>();
}

std::shared_ptr<const WSLevelModel> StackCrossedScreenController::GetLevel(int level) const {
  return Veltrane::Services::Get().Resolve<StackCrossedLevelsProvider>()->GetStackLevel(level);
}

}  // namespace Zelkin
