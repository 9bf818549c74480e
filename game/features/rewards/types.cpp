/*
 * Lists the component classes of the reward screens for the engine, including the popup's line
 * widget, which is a component in its own right.
 */
#include "engine/scene/class_list.h"
#include "game/features/rewards/coin_fly_controller.h"
#include "game/features/rewards/reward_instant_popup_controller.h"
#include "game/features/rewards/reward_widget_controller.h"
#include "game/features/rewards/simple_resource_widget.h"

namespace Zelkin {

void RegisterFeaturesRewardsTypes() {
  Engine::ListClasses<CoinFlyController, RewardInstantPopupController, RewardPopupResourceWidget,
                      RewardWidgetController, SimpleResourceWidget>();
}

}  // namespace Zelkin
