/*
 * Stands in for ad types that have no network. The classes reuse the whole of BaseAdTypeProvider,
 * answer every availability query with false and leave the remaining actions empty. None of them
 * calls InitComplete, so Initialize leaves the type in Initializing, and LoadPlacement then
 * returns with its warning before it touches the placement.
 */
#pragma once

#include "framework/marketing/ads/manager/base_ad_type_provider.h"

namespace Veltrane {

// Adds nothing to AdPlacement; it gives the empty types a class of their own to create.
class EmptyPlacement final : public AdPlacement {
 public:
  using AdPlacement::AdPlacement;
};

/// An ad type without a network: it keeps placements, and never has an ad for them.
class EmptyAdTypeProvider : public BaseAdTypeProvider {
 protected:
  // The provider id "empty" marks these types in whatever they send to the tracker.
  explicit EmptyAdTypeProvider(AdType adType) : BaseAdTypeProvider(adType, "empty") {}

  std::shared_ptr<AdPlacement> BuildAdPlacement(std::string tag, std::string id) override {
    return std::make_shared<EmptyPlacement>(std::move(tag), std::move(id));
  }
};

class EmptyRewardedVideosAdTypeProvider final : public EmptyAdTypeProvider, public IRewardedVideosAdTypeProvider {
 public:
  static void Describe(Engine::TypeBuilder<EmptyRewardedVideosAdTypeProvider>& type) {
    // EmptyAdTypeProvider has no description of its own, so the base is named directly. This is
    // what brings in the required tracker.
    type.Base<BaseAdTypeProvider>();
  }
  EmptyRewardedVideosAdTypeProvider() : EmptyAdTypeProvider(AdType::RewardedVideo) {}

  bool HasVideoAvailable(const AdPlacement&) override { return false; }
};

class EmptyInterstitialsAdTypeProvider final : public EmptyAdTypeProvider, public IInterstitialsAdTypeProvider {
 public:
  static void Describe(Engine::TypeBuilder<EmptyInterstitialsAdTypeProvider>& type) { type.Base<BaseAdTypeProvider>(); }
  EmptyInterstitialsAdTypeProvider() : EmptyAdTypeProvider(AdType::Interstitial) {}

  bool IsInterstitialReady(const AdPlacement&) override { return false; }
};

class EmptyOfferWallAdTypeProvider final : public EmptyAdTypeProvider, public IOfferWallAdTypeProvider {
 public:
  static void Describe(Engine::TypeBuilder<EmptyOfferWallAdTypeProvider>& type) { type.Base<BaseAdTypeProvider>(); }
  EmptyOfferWallAdTypeProvider() : EmptyAdTypeProvider(AdType::OfferWall) {}

  bool IsWallAvailable(const AdPlacement&) override { return false; }
  // No reward and no reward error follows, so a caller must not wait for either.
  void GetRewards(const std::string&) override {}
};

class EmptySurveyWallAdTypeProvider final : public EmptyAdTypeProvider, public ISurveyWallAdTypeProvider {
 public:
  static void Describe(Engine::TypeBuilder<EmptySurveyWallAdTypeProvider>& type) { type.Base<BaseAdTypeProvider>(); }
  EmptySurveyWallAdTypeProvider() : EmptyAdTypeProvider(AdType::Survey) {}

  bool IsWallAvailable(const AdPlacement&) override { return false; }
  void GetRewards(const std::string&) override {}
};

class EmptyBannersAdTypeProvider final : public EmptyAdTypeProvider, public IBannersAdTypeProvider {
 public:
  static void Describe(Engine::TypeBuilder<EmptyBannersAdTypeProvider>& type) { type.Base<BaseAdTypeProvider>(); }
  EmptyBannersAdTypeProvider() : EmptyAdTypeProvider(AdType::Banner) {}

  // There is never a banner on screen, so hiding and destroying have nothing to undo.
  void Hide(AdPlacement&) override {}
  void Destroy(AdPlacement&) override {}
};

}  // namespace Veltrane
