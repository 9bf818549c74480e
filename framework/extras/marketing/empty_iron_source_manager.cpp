/*
 * Passes the app key to whichever of the five ad providers are present, then marks the manager as
 * enabled.
 */
#include "framework/extras/marketing/empty_iron_source_manager.h"

namespace Veltrane {

void EmptyIronSourceManager::Describe(Engine::TypeBuilder<EmptyIronSourceManager>& type) {
  using Self = EmptyIronSourceManager;
  type.Optional(&Self::_rewardedVideos)
      .Optional(&Self::_interstitials)
      .Optional(&Self::_banners)
      .Optional(&Self::_offerWall)
      .Optional(&Self::_surveyWall);
}

void EmptyIronSourceManager::Enable() {
  // The providers are declared optional in Describe, so null entries are skipped. A repeated call
  // initializes them again.
  BaseAdTypeProvider* const providers[] = {_rewardedVideos, _interstitials, _banners, _offerWall, _surveyWall};
  for (BaseAdTypeProvider* provider : providers) {
    if (provider) provider->Initialize(AppKey());
  }
  _isEnabled = true;
}

}  // namespace Veltrane
