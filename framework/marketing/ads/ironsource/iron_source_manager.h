/*
 * Presents the kit as one ad provider among others. Setup has to come before Enable, which does
 * nothing without a key, and the ad type getters hand out injected pointers that may be null.
 * Being enabled and having started the kit are tracked by separate flags, because the first can be
 * switched back and the second cannot.
 */
#pragma once

#include "framework/marketing/ads/ironsource/providers/iron_source_ad_type_providers.h"

namespace Veltrane {

class IAppEvents;
class IIronSourceAdUnitInitializer;
class IUserService;

// Adds nothing to IAdProvider, but gives this network a type of its own to be bound and looked up
// by.
class IIronSourceManager : public IAdProvider {};

/// Starts the kit, and tells it who the player is and what they have consented to.
class IronSourceManager final : public Engine::Object, public IIronSourceManager, public IDisposable {
 public:
  static void Describe(Engine::TypeBuilder<IronSourceManager>& type);

  /// Without a key it cannot be enabled.
  void Setup(std::string appKey, bool usersAreAnonymousByDefault);
  // Also turns adapter debugging on; the next Enable turns it off again.
  void SetSegment(const std::string& name);

  IRewardedVideosAdTypeProvider* RewardedVideos() const override { return _rewardedVideos; }
  IInterstitialsAdTypeProvider* Interstitials() const override { return _interstitials; }
  IOfferWallAdTypeProvider* OfferWall() const override { return _offerWall; }
  ISurveyWallAdTypeProvider* SurveyWall() const override { return nullptr; }
  IBannersAdTypeProvider* BannersAd() const override { return _banners; }

  std::string AppKey() const override { return _appKey; }
  bool IsEnabled() const override { return _isEnabled; }
  void Enable() override;
  // Nothing is sent to the kit and no handler is removed, so its reports still arrive after this.
  void Disable() override { _isEnabled = false; }
  void Validate() override { _agent->Call("validateIntegration"); }
  void Dispose() override { Disable(); }

 private:
  void ConnectAppEvents();
  void OnLegalStateChanged();
  void UpdateUserId();
  void UpdateConsent();
  void StartKit();
  void OnImpressionData(const Attr& report);

  // Concrete types, because StartKit calls Initialize, which the ad type interfaces do not have.
  IronSourceRewardedVideosAdTypeProvider* _rewardedVideos = nullptr;
  IronSourceInterstitialsAdTypeProvider* _interstitials = nullptr;
  IronSourceOfferWallAdTypeProvider* _offerWall = nullptr;
  IronSourceBannersAdTypeProvider* _banners = nullptr;
  IIronSourceAdUnitInitializer* _adUnitInitializer = nullptr;
  IronSourceAgent* _agent = nullptr;
  IUserService* _userService = nullptr;
  IAdsTrackerService* _adsTracker = nullptr;
  IAppEvents* _appEvents = nullptr;
  IConsentManager* _consentManager = nullptr;

  std::string _appKey;
  bool _usersAreAnonymousByDefault = false;
  bool _isEnabled = false;
  // Never cleared, as a second start would register the listener and the handlers again.
  bool _isKitStarted = false;
};

}  // namespace Veltrane
