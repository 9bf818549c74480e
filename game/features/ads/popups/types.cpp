/*
 * Hands the pay-or-video popup class to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/features/ads/popups/pay_or_video_popup_controller.h"

namespace Zelkin {

void RegisterFeaturesAdsPopupsTypes() {
  Engine::ListClasses<PayOrVideoPopupController>();
}

}  // namespace Zelkin
