/*
 * Adds the Audience Network installer to the engine's class list through a single function.
 */
#include "engine/scene/class_list.h"
#include "framework/marketing/ads/audiencenetwork/fb_audience_network_installer.h"

namespace Veltrane {

void RegisterMarketingAdsAudiencenetworkTypes() {
  Engine::ListClasses<FBAudienceNetworkInstaller>();
}

}  // namespace Veltrane
