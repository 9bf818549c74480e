/*
 * Creates a placement for each listed source with the provider of its ad type, under the tag by
 * which the getters find it again.
 */
#include "game/features/ads/video/video_ads_placements.h"

#include "framework/util/types/enum_utils.h"

namespace Zelkin {

void VideoAdsPlacements::Describe(Engine::TypeBuilder<VideoAdsPlacements>& type) {
  using Self = VideoAdsPlacements;
  type.Required(&Self::_rewardedVideos)
      .Required(&Self::_interstitials)
      .Required(&Self::_banners)
      .Initializer(&Self::Init);
}

std::string VideoAdsPlacements::Tag(AdsSource source) {
  return Veltrane::EnumUtils::GetDescription(source);
}

void VideoAdsPlacements::Init() {
  const auto create = [](Veltrane::IAdTypeProvider& provider, std::initializer_list<AdsSource> sources) {
    // The Id is the same for all sources, so only the tag tells placements apart. A source missing
    // from the lists below gets no placement, and the manager ignores its requests.
    for (AdsSource source : sources) provider.CreateAdPlacement(Tag(source), Id(source));
  };
  using enum AdsSource;
  create(*_rewardedVideos, {StorePopup, BoardButton, DailyPuzzle, DailyReward, RemoveAdsTemporarily, PayOrVideoPopup,
                            TriviaRetry, Achievement});
  create(*_interstitials, {PushLevelEnd, PushLevelEndMultiplayer, PushLevelEndTrivia});
  create(*_banners, {LevelBanner});
}

}  // namespace Zelkin
