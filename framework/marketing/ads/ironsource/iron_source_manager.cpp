/*
 * Runs the kit on behalf of the game. Setup stores the key, ConnectAppEvents hooks up user and app
 * changes, and Enable sends the user id and consent before it starts the kit. The kit starts at
 * most once: Disable only clears the enabled flag, so a later Enable refreshes id and consent
 * without another start. Revenue reports travel from the kit through the agent's event to the ads
 * tracker.
 */
#include "framework/marketing/ads/ironsource/iron_source_manager.h"

#include "engine/object/text.h"
#include "framework/backend/user/user.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"
#include "framework/marketing/ads/ironsource/iron_source_ad_unit_initializer.h"

namespace Veltrane {

void IronSourceManager::Describe(Engine::TypeBuilder<IronSourceManager>& type) {
  using Self = IronSourceManager;
  // The ad types are optional because settings may leave them unbound. The other services are used
  // without a null check, so they must be bound.
  type.Optional(&Self::_rewardedVideos)
      .Optional(&Self::_interstitials)
      .Optional(&Self::_offerWall)
      .Optional(&Self::_banners)
      .Required(&Self::_adUnitInitializer)
      .Required(&Self::_agent)
      .Required(&Self::_userService)
      .Required(&Self::_adsTracker)
      .Required(&Self::_appEvents)
      .Required(&Self::_consentManager)
      .Initializer(&Self::ConnectAppEvents);
}

void IronSourceManager::Setup(std::string appKey, bool usersAreAnonymousByDefault) {
  _appKey = std::move(appKey);
  _usersAreAnonymousByDefault = usersAreAnonymousByDefault;
}

void IronSourceManager::ConnectAppEvents() {
  _userService->LegalStateChanged += Engine::Method<&IronSourceManager::OnLegalStateChanged>(this);
  // Both pause calls go out whether or not ads are enabled.
  _appEvents->WillGoBackground().Add(0, Engine::Tied(this, [this] { _agent->Call("onApplicationPause", true); }));
  _appEvents->WasOnBackground().Add(0, Engine::Tied(this, [this] { _agent->Call("onApplicationPause", false); }));
}

void IronSourceManager::SetSegment(const std::string& name) {
  _agent->Call("setSegment", name);
  _agent->Call("setAdaptersDebug", true);
}

void IronSourceManager::Enable() {
  if (_appKey.empty()) return;
  _agent->Call("setAdaptersDebug", false);
  // The id and consent are sent ahead of StartKit, so that they are in place when the kit gets its
  // init call.
  UpdateUserId();
  _agent->Call("shouldTrackNetworkState", true);
  UpdateConsent();
  // The exchange returns the old value: the first Enable gets false and starts the kit, the second
  // gets true and skips it.
  if (!std::exchange(_isKitStarted, true)) StartKit();
  // Set before the event is raised, so a handler that asks IsEnabled gets true.
  _isEnabled = true;
  ProviderEnabled.Raise();
}

void IronSourceManager::StartKit() {
  // Listening comes first and init last, so that early reports find the receiver and the
  // providers' handlers already in place.
  _agent->Listen();
  _agent->ImpressionData += Engine::Method<&IronSourceManager::OnImpressionData>(this);

  for (BaseAdTypeProvider* provider :
       std::initializer_list<BaseAdTypeProvider*>{_rewardedVideos, _interstitials, _offerWall, _banners}) {
    if (provider) provider->Initialize(_appKey);
  }
  _adUnitInitializer->Initialize(_appKey);
}

void IronSourceManager::OnLegalStateChanged() {
  // Before the start there is nothing to correct, as Enable sends the current values itself.
  // Afterwards changes go out even while disabled.
  if (!_isKitStarted) return;
  UpdateUserId();
  UpdateConsent();
}

void IronSourceManager::UpdateUserId() {
  _agent->Call("setUserId", Engine::ToText(_userService->UserId()));
}

void IronSourceManager::UpdateConsent() {
  const LocalUser* user = _userService->User();
  // One reason is enough, and a missing user counts as anonymous. With the default off and a user
  // whose IsVideoAdsAnonymous is false, the flag becomes false and consent goes out as true.
  IsAdsAnonymousUser = _usersAreAnonymousByDefault || !user || user->IsVideoAdsAnonymous;
  _consentManager->UpdateConsentProtocols(!IsAdsAnonymousUser);
}

void IronSourceManager::OnImpressionData(const Attr& report) {
  // Platform and currency are fixed here; the other values come from the report's own keys.
  _adsTracker->TrackRevenue({.Platform = "ironSource",
                             .Source = report["adNetwork"].ToString(),
                             .UnitName = report["adUnit"].ToString(),
                             .InstanceName = report["instanceName"].ToString(),
                             .InstanceId = report["instanceId"].ToString(),
                             .Revenue = report["revenue"].ToDouble(),
                             .Currency = "USD",
                             .Precision = report["precision"].ToString(),
                             .Placement = report["placement"].ToString(),
                             .UserSegment = report["segmentName"].ToString(),
                             .UserLifetimeRevenue = report["lifetimeRevenue"].ToDouble()});
}

}  // namespace Veltrane
