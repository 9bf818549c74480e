#pragma once

#include "engine/object/type.h"

namespace Veltrane {

/// Its description is its name in tracking events.
enum class AdType { RewardedVideo = 0, Interstitial = 1, Banner = 2, OfferWall = 3, Survey = 4 };

inline void Describe(Engine::EnumBuilder<AdType>& values) {
  using enum AdType;
  values.Value<RewardedVideo>("rewardedvideo")
      .Value<Interstitial>("interstitial")
      .Value<Banner>("banner")
      .Value<OfferWall>("offerwall")
      .Value<Survey>("survey");
}

enum class AdTypeState { Uninitialized = 0, Initializing = 1, Idle = 2, AboutToShow = 3, Showing = 4 };

inline void Describe(Engine::EnumBuilder<AdTypeState>& values) {
  using enum AdTypeState;
  values.Values<Uninitialized, Initializing, Idle, AboutToShow, Showing>();
}

/// An ad is on the screen or on its way there.
constexpr bool IsBusyWithAd(AdTypeState state) {
  return state == AdTypeState::AboutToShow || state == AdTypeState::Showing;
}

enum class BannerPosition { Top = 0, Bottom = 1 };

}  // namespace Veltrane
