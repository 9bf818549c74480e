/*
 * Declares the single entry point to ads for the game: it gives access to each ad type, turns the
 * networks on and off and receives consent. All its pointers are injected and none is owned. It
 * also listens to the ad types, to tell when an ad begins and ends.
 */
#pragma once

#include "framework/marketing/ads/contracts.h"

namespace Veltrane {

/// Switches the bound networks on and off, and passes the player's consent to them.
class VeltraneAdsManager final : public Engine::Object,
                                 public IAdsManager,
                                 public IConsentManager,
                                 public IAdStateListener {
 public:
  static void Describe(Engine::TypeBuilder<VeltraneAdsManager>& type);

  bool IsEnabled() const override { return _isEnabled; }
  void Enable() override;
  // Dispose calls this too, whether or not Enable was called before.
  void Disable() override;
  void ValidateIntegration() override;
  void Dispose() override;

  // Null when no such ad type is bound, as with the four getters below, so callers must check.
  IRewardedVideosAdTypeProvider* RewardedVideos() const override { return _rewardedVideos; }
  IInterstitialsAdTypeProvider* Interstitials() const override { return _interstitials; }
  IOfferWallAdTypeProvider* OfferWall() const override { return _offerWall; }
  ISurveyWallAdTypeProvider* SurveyWall() const override { return _surveyWall; }
  IBannersAdTypeProvider* Banners() const override { return _banners; }

  // Refuses null and repeated listeners with a logged error; ask HasListener first where a repeat
  // is expected.
  void AddListener(IConsentListener* listener);
  bool HasListener(const IConsentListener& listener) const;
  void UpdateConsentProtocols(bool consentGiven) override;

  void OnStateChanged(AdTypeState oldState, AdTypeState newState) override;

 private:
  IRewardedVideosAdTypeProvider* _rewardedVideos = nullptr;
  IInterstitialsAdTypeProvider* _interstitials = nullptr;
  IOfferWallAdTypeProvider* _offerWall = nullptr;
  ISurveyWallAdTypeProvider* _surveyWall = nullptr;
  IBannersAdTypeProvider* _banners = nullptr;
  std::vector<IAdProvider*> _providers;
  std::vector<IAdTypeProvider*> _typeProviders;
  std::vector<IConsentListener*> _consentListeners;  // injected: they must be there for the first Enable
  bool _isEnabled = false;
};

}  // namespace Veltrane
