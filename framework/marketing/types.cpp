/*
 * Adds the marketing installers and the AppsFlyer settings to the engine's class list in one call.
 * The includes are there to supply the listed types.
 */
#include "engine/scene/class_list.h"
#include "framework/marketing/attribution/apps_flyer_installer.h"
#include "framework/marketing/attribution/kit/apps_flyer_settings.h"
#include "framework/marketing/deeplink/deep_link_installer.h"
#include "framework/marketing/rating/rating_installer.h"
#include "framework/marketing/tracking/marketing_installer.h"

namespace Veltrane {

void RegisterMarketingTypes() {
  Engine::ListClasses<AppsFlyerInstaller, AppsFlyerSettings, DeepLinkInstaller, MarketingInstaller, RatingInstaller>();
}

}  // namespace Veltrane
