#include "framework/marketing/ads/ironsource/iron_source_manager.h"

#include "engine/object/text.h"
#include "framework/backend/user/user.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/appevents/app_events.h"

namespace Veltrane {

void IronSourceManager::Describe(Engine::TypeBuilder<IronSourceManager>& type) {
  using Self = IronSourceManager;
  type.Optional(&Self::_rewardedVideos)
      .Optional(&Self::_interstitials)
      .Optional(&Self::_offerWall)
      .Optional(&Self::_banners)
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
  UpdateUserId();
  _agent->Call("shouldTrackNetworkState", true);
  UpdateConsent();
  if (!std::exchange(_isKitStarted, true)) StartKit();
  _isEnabled = true;
  ProviderEnabled.Raise();
}

void IronSourceManager::StartKit() {
  _agent->Listen();
  _agent->ImpressionData += Engine::Method<&IronSourceManager::OnImpressionData>(this);

  std::vector<std::string> adUnits;
  const auto initialize = [&](BaseAdTypeProvider* provider, const char* adUnit) {
    if (!provider) return;
    provider->Initialize(_appKey);
    adUnits.push_back(adUnit);
  };
  initialize(_rewardedVideos, IronSourceAgent::REWARDED_VIDEO);
  initialize(_interstitials, IronSourceAgent::INTERSTITIAL);
  initialize(_offerWall, IronSourceAgent::OFFERWALL);
  initialize(_banners, IronSourceAgent::BANNER);
  if (!adUnits.empty()) _agent->Call("init", _appKey, adUnits);
}

void IronSourceManager::OnLegalStateChanged() {
  if (!_isKitStarted) return;
  UpdateUserId();
  UpdateConsent();
}

void IronSourceManager::UpdateUserId() {
  _agent->Call("setUserId", Engine::ToText(_userService->UserId()));
}

void IronSourceManager::UpdateConsent() {
  const LocalUser* user = _userService->User();
  IsAdsAnonymousUser = _usersAreAnonymousByDefault || !user || user->IsVideoAdsAnonymous;
  _consentManager->UpdateConsentProtocols(!IsAdsAnonymousUser);
}

void IronSourceManager::OnImpressionData(const Attr& report) {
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
