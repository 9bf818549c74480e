/*
 * Switches all networks together, hands the player's consent to the listeners and turns state
 * changes of the ad types into AdStarted and AdFinished. Those two events are raised only between
 * Enable and Disable, while the manager listens to the types.
 */
#include "framework/marketing/ads/manager/veltrane_ads_manager.h"

#include "framework/marketing/ads/tracking/add_listener.h"

namespace Veltrane {

void VeltraneAdsManager::Describe(Engine::TypeBuilder<VeltraneAdsManager>& type) {
  using Self = VeltraneAdsManager;
  // An ad type that is not bound leaves its pointer null; only the list of providers is required.
  type.Optional(&Self::_rewardedVideos)
      .Optional(&Self::_interstitials)
      .Optional(&Self::_offerWall)
      .Optional(&Self::_surveyWall)
      .Optional(&Self::_banners)
      .Required(&Self::_providers)
      .Optional(&Self::_typeProviders)
      .Optional(&Self::_consentListeners);
}

void VeltraneAdsManager::Enable() {
  // Listening starts before the providers are enabled, so state changes they cause while starting
  // are not missed.
  for (IAdTypeProvider* type : _typeProviders) type->AddListener(this);
  for (IAdProvider* provider : _providers) provider->Enable();
  _isEnabled = true;
}

void VeltraneAdsManager::Disable() {
  // Listening ends first, so changes caused by switching the providers off raise no events.
  for (IAdTypeProvider* type : _typeProviders) type->RemoveListener(this);
  for (IAdProvider* provider : _providers) provider->Disable();
  _isEnabled = false;
}

void VeltraneAdsManager::ValidateIntegration() {
  for (IAdProvider* provider : _providers) provider->Validate();
}

void VeltraneAdsManager::Dispose() {
  _consentListeners.clear();
  Disable();
}

void VeltraneAdsManager::AddListener(IConsentListener* listener) {
  AddListenerOrLog(_consentListeners, listener, "VeltraneAdsManager");
}

bool VeltraneAdsManager::HasListener(const IConsentListener& listener) const {
  return std::ranges::find(_consentListeners, &listener) != _consentListeners.end();
}

void VeltraneAdsManager::UpdateConsentProtocols(bool consentGiven) {
  for (IConsentListener* listener : _consentListeners) {
    listener->OnGDPRUpdated(consentGiven);
    listener->OnCCPAUpdated(consentGiven);
  }
}

void VeltraneAdsManager::OnStateChanged(AdTypeState oldState, AdTypeState newState) {
  // Only a change between busy and not busy counts. If AboutToShow and Showing are both busy, a
  // show that goes Idle, AboutToShow, Showing, Idle raises AdStarted once and AdFinished once.
  if (IsBusyWithAd(oldState) != IsBusyWithAd(newState)) (IsBusyWithAd(newState) ? AdStarted : AdFinished).Raise();
}

}  // namespace Veltrane
