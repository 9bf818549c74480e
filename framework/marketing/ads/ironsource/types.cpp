/*
 * Adds the ironSource installer to the engine's list of classes.
 */
#include "engine/scene/class_list.h"
#include "framework/marketing/ads/ironsource/iron_source_installer.h"

namespace Veltrane {

void RegisterMarketingAdsIronsourceTypes() {
  Engine::ListClasses<IronSourceInstaller>();
}

}  // namespace Veltrane
