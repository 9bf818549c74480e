#include "game/wordstack/screen/game_screen_controller.h"

#include "framework/core/services/services.h"
#include "game/features/progress/player_model_providers.h"
#include "game/model/providers/levels_providers.h"
#include "game/ui/hud/top_bar_screen_controller.h"

namespace Zelkin {

PlayerStackModelProvider& GameScreenController::PlayerData() const {
  return *Veltrane::Services::Get().Resolve<PlayerWordStackModelProvider>();
}

std::shared_ptr<WSLevelModel> GameScreenController::GetLevel(int level) const {
  return Veltrane::Services::Get().Resolve<StackLevelsProvider>()->GetStackLevel(level);
}

void GameScreenController::BeforeChapterReward() {
  if (TopBarScreenController* topBar = TopBarScreenController::Find()) topBar->UnsubscribleGoldChangeUI();
}

}  // namespace Zelkin
