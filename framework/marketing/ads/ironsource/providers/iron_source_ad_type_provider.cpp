/*
 * Fits the common load and show flow to the kit. LoadPlacement and ShowPlacement accept only
 * placements of this network, let the base class do its part and then call the ad type's own Load
 * or Show. The release methods drop a placement's subscriptions by phase.
 */
#include "framework/marketing/ads/ironsource/providers/iron_source_ad_type_provider.h"

namespace Veltrane {

void IronSourcePlacement::ReleaseLoadSlots() {
  for (HandlerSlot* slot : {&PlacementLoaded, &PlacementLoadStateChanged, &PlacementLoadFailed}) slot->Release();
}

void IronSourcePlacement::ReleaseShowSlots() {
  for (HandlerSlot* slot : {&PlacementOpened, &PlacementClosed, &PlacementShowFailed}) slot->Release();
}

// Kept apart from the show slots because a reward may arrive after the ad has closed.
void IronSourcePlacement::ReleaseRewardSlots() {
  for (HandlerSlot* slot : {&PlacementRewarded, &PlacementAdCreditedEvent, &PlacementCreditsFailedEvent})
    slot->Release();
}

void IronSourceAdTypeProvider::Describe(Engine::TypeBuilder<IronSourceAdTypeProvider>& type) {
  type.Base<BaseAdTypeProvider>().Required(&IronSourceAdTypeProvider::_agent);
}

std::shared_ptr<AdPlacement> IronSourceAdTypeProvider::BuildAdPlacement(std::string tag, std::string id) {
  return std::make_shared<IronSourcePlacement>(std::move(tag), std::move(id));
}

void IronSourceAdTypeProvider::Initialize(const std::string& appKey) {
  BaseAdTypeProvider::Initialize(appKey);
  // Completes without waiting for the kit, whose init call follows only after each provider has
  // been initialized.
  InitComplete();
}

void IronSourceAdTypeProvider::LoadPlacement(AdPlacement& placement) {
  if (auto* own = dynamic_cast<IronSourcePlacement*>(&placement)) {
    // The base goes first, since Load may finish the request before it returns.
    BaseAdTypeProvider::LoadPlacement(placement);
    Load(*own);
  }
}

void IronSourceAdTypeProvider::ShowPlacement(AdPlacement& placement) {
  if (auto* own = dynamic_cast<IronSourcePlacement*>(&placement)) {
    BaseAdTypeProvider::ShowPlacement(placement);
    Show(*own);
  }
}

void IronSourceAsyncLoadAdTypeProvider::FollowAvailability(Engine::Event<bool>& changed) {
  // Stays false until the first report, then follows the latest one.
  changed += Engine::Tied(this, [this](bool available) { _isAvailable = available; });
}

}  // namespace Veltrane
