/*
 * Names the three ad installer classes to the engine in one call; a further installer would join
 * the same template list.
 */
#include "engine/scene/class_list.h"
#include "framework/marketing/ads/ads_installer.h"
#include "framework/marketing/ads/audiencenetwork/fb_audience_network_installer.h"
#include "framework/marketing/ads/ironsource/iron_source_installer.h"

namespace Veltrane {

void RegisterMarketingAdsTypes() {
  Engine::ListClasses<AdsInstaller, FBAudienceNetworkInstaller, IronSourceInstaller>();
}

}  // namespace Veltrane
