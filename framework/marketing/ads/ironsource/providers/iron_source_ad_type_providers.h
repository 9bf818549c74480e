/*
 * Connects four ad types to the ironSource kit: rewarded videos, interstitials, the offer wall and
 * banners. Each class joins a shared ironSource base with the public interface of its ad type, and
 * plugs its own kit calls into loading and showing through the private Load and Show. Availability
 * queries go straight to the kit through the agent. Rewarded videos and the offer wall build on
 * the async-load base, the other two on the plain one.
 */
#pragma once

#include <optional>

#include "framework/marketing/ads/ironsource/providers/iron_source_ad_type_provider.h"

namespace Veltrane {

/// A load never fails: the placement waits until the kit has a video.
class IronSourceRewardedVideosAdTypeProvider final : public IronSourceAsyncLoadAdTypeProvider,
                                                     public IRewardedVideosAdTypeProvider {
 public:
  static constexpr const char* LogTag = "IronSourceRewardedVideosAdTypeProvider";
  static constexpr const char* InitPlacementTag = "SDK_init";

  static void Describe(Engine::TypeBuilder<IronSourceRewardedVideosAdTypeProvider>& type) {
    // Names IronSourceAdTypeProvider as the described base, not the async-load class that this one
    // directly extends.
    type.Base<IronSourceAdTypeProvider>();
  }
  IronSourceRewardedVideosAdTypeProvider() : IronSourceAsyncLoadAdTypeProvider(AdType::RewardedVideo) {}

  void Initialize(const std::string& appKey) override;
  // The placement is ignored, because the kit answers for rewarded videos as a whole. It is asked
  // anew on each call, so the answer can change between two calls.
  bool HasVideoAvailable(const AdPlacement&) override { return _agent->Call<bool>("isRewardedVideoAvailable"); }

 private:
  void Load(IronSourcePlacement& placement) override;
  void Show(IronSourcePlacement& placement) override;
  void CompleteLoad(IronSourcePlacement& placement);
  void EndShow(IronSourcePlacement& placement);
  void OnRewarded(IronSourcePlacement& placement, const Attr& reward);
};

/// The kit holds one interstitial, so all placements have the same state.
class IronSourceInterstitialsAdTypeProvider final : public IronSourceAdTypeProvider,
                                                    public IInterstitialsAdTypeProvider {
 public:
  static void Describe(Engine::TypeBuilder<IronSourceInterstitialsAdTypeProvider>& type) {
    type.Base<IronSourceAdTypeProvider>();
  }
  IronSourceInterstitialsAdTypeProvider() : IronSourceAdTypeProvider(AdType::Interstitial) {}

  // Asks the kit and not the placement's own state, so the argument makes no difference to the
  // answer.
  bool IsInterstitialReady(const AdPlacement&) override { return _agent->Call<bool>("isInterstitialReady"); }

 private:
  void Load(IronSourcePlacement& placement) override;
  void Show(IronSourcePlacement& placement) override;
  void SetAll(PlacementState state);
};

// Credits are asked for with GetRewards and come back later as a report of the agent, so the id of
// the request has to be kept in between.
class IronSourceOfferWallAdTypeProvider final : public IronSourceAsyncLoadAdTypeProvider,
                                                public IOfferWallAdTypeProvider {
 public:
  static void Describe(Engine::TypeBuilder<IronSourceOfferWallAdTypeProvider>& type) {
    type.Base<IronSourceAdTypeProvider>();
  }
  IronSourceOfferWallAdTypeProvider() : IronSourceAsyncLoadAdTypeProvider(AdType::OfferWall) {}

  void Initialize(const std::string& appKey) override;
  bool IsWallAvailable(const AdPlacement&) override { return _agent->Call<bool>("isOfferwallAvailable"); }
  void GetRewards(const std::string& id) override;

 private:
  void Load(IronSourcePlacement& placement) override;
  void Show(IronSourcePlacement& placement) override;
  void OnCredited(IronSourcePlacement& placement, const Attr& report);
  /// True, once, for the placement whose credits were asked for.
  bool TakeCreditsRequest(IronSourcePlacement& placement);

  // Without a value no credits request is open, which differs from a request whose id is an empty
  // string. There is room for one id at a time.
  std::optional<std::string> _creditsRequestId;
};

/// A banner is shown as soon as it has loaded.
class IronSourceBannersAdTypeProvider final : public IronSourceAdTypeProvider, public IBannersAdTypeProvider {
 public:
  static constexpr const char* HideEventName = "hide";
  static constexpr const char* DestroyEventName = "destroy";

  static void Describe(Engine::TypeBuilder<IronSourceBannersAdTypeProvider>& type) {
    type.Base<IronSourceAdTypeProvider>();
  }
  IronSourceBannersAdTypeProvider() : IronSourceAdTypeProvider(AdType::Banner) {}

  // BaseAdTypeProvider's version only marks the type and the placement as AboutToShow. Banners
  // take this step over, since their show follows from the load.
  void ShowPlacement(AdPlacement& placement) override;
  void Hide(AdPlacement& placement) override;
  void Destroy(AdPlacement& placement) override;

 private:
  void Load(IronSourcePlacement& placement) override;
  void Show(IronSourcePlacement& placement) override;
};

}  // namespace Veltrane
