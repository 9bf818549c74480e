/*
 * Adds the ads installer to the engine's list of classes.
 */
#include "engine/scene/class_list.h"
#include "framework/marketing/ads/manager/ads_installer.h"

namespace Veltrane {

void RegisterMarketingAdsManagerTypes() {
  Engine::ListClasses<AdsInstaller>();
}

}  // namespace Veltrane
