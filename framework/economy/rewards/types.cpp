/*
 * Lists the economy installer and the components of the rewards-received screen with the engine,
 * in a single call.
 */
#include "engine/scene/class_list.h"
#include "framework/economy/rewards/economy_component_installer.h"
#include "framework/economy/rewards/rewards_received_screen_controller.h"

namespace Veltrane {

void RegisterEconomyRewardsTypes() {
  Engine::ListClasses<EconomyComponentInstaller, RewardsReceivedScreenController, RewardReceivedIntroController,
                      RewardReceivedResultEntryController>();
}

}  // namespace Veltrane
