/*
 * Hands the ads classes in its template list to the engine's class list in a single call; the list
 * is fixed at compile time, so a further class has to be added by hand.
 */
#include "engine/scene/class_list.h"
#include "game/features/ads/banners/banner_size_and_position_helper.h"
#include "game/features/ads/placeholder/placeholder_ad_card.h"
#include "game/features/ads/placeholder/placeholder_ad_network_installer.h"
#include "game/features/ads/popups/pay_or_video_popup_controller.h"
#include "game/features/ads/popups/pull_ads_popup_button_controller.h"

namespace Zelkin {

void RegisterFeaturesAdsTypes() {
  Engine::ListClasses<BannerSizeAndPositionHelper, PayOrVideoPopupController, PlaceholderAdCard,
                      PlaceholderAdNetworkInstaller, PullAdsPopupButtonController>();
}

}  // namespace Zelkin
