/*
 * Registers the feedback map of HudConfig under the member's own name, leading underscore
 * included.
 */
#include "framework/economy/hud/hud_config.h"

#include "framework/economy/feedback/particle_feedback.h"

namespace Veltrane {

void HudConfig::Describe(Engine::TypeBuilder<HudConfig>& type) {
  type.Base<BaseConfig>().Field("_currencyRewardFeedbacks", &HudConfig::_currencyRewardFeedbacks);
}

}  // namespace Veltrane
