/*
 * Serves the ad manager interface with empty providers held as plain pointers. The getters hand
 * out these pointers as they are, and Enable in the source file initializes those that are set
 * before it raises the enabled flag.
 */
#pragma once

#include "framework/marketing/ads/ironsource/iron_source_manager.h"
#include "framework/marketing/ads/manager/empty_ad_type_providers.h"

namespace Veltrane {

/// The provider of a build without the kit.
class EmptyIronSourceManager final : public Engine::Object, public IIronSourceManager {
 public:
  static void Describe(Engine::TypeBuilder<EmptyIronSourceManager>& type);

  IRewardedVideosAdTypeProvider* RewardedVideos() const override { return _rewardedVideos; }
  IInterstitialsAdTypeProvider* Interstitials() const override { return _interstitials; }
  IOfferWallAdTypeProvider* OfferWall() const override { return _offerWall; }
  ISurveyWallAdTypeProvider* SurveyWall() const override { return _surveyWall; }
  IBannersAdTypeProvider* BannersAd() const override { return _banners; }

  // Enable passes this fixed text to each provider it initializes.
  std::string AppKey() const override { return "empty"; }
  bool IsEnabled() const override { return _isEnabled; }
  void Enable() override;
  // Lowers the flag only; the providers aren't told.
  void Disable() override { _isEnabled = false; }
  void Validate() override {}

 private:
  // Each of these pointers may stay null, so a caller of the getters has to check for that.
  EmptyRewardedVideosAdTypeProvider* _rewardedVideos = nullptr;
  EmptyInterstitialsAdTypeProvider* _interstitials = nullptr;
  EmptyBannersAdTypeProvider* _banners = nullptr;
  EmptyOfferWallAdTypeProvider* _offerWall = nullptr;
  EmptySurveyWallAdTypeProvider* _surveyWall = nullptr;
  bool _isEnabled = false;
};

}  // namespace Veltrane
