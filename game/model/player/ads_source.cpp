/*
 * Ties each ad source and each type of ad to a fixed text.
 */
#include "game/model/player/ads_source.h"

namespace Zelkin {

// The tags are written out, so an enumerator can be renamed without changing its tag. A value
// added to the enum needs an entry here to get one.
void Describe(Engine::EnumBuilder<AdsSource>& values) {
  using enum AdsSource;
  values.Value<Unknown>("unknown")
      .Value<StorePopup>("store_popup")
      .Value<BoardButton>("board_button")
      .Value<PushLevelEnd>("push_level_end")
      .Value<PushLevelEndMultiplayer>("push_level_end_multiplayer")
      .Value<PushLevelEndTrivia>("push_level_end_trivia")
      .Value<LevelBanner>("level_banner")
      .Value<DailyPuzzle>("daily_puzzle")
      .Value<DailyReward>("daily_reward")
      .Value<RemoveAdsTemporarily>("remove_ads_temporarily")
      .Value<PayOrVideoPopup>("pay_or_video_popup")
      .Value<Achievement>("achievement")
      .Value<TriviaRetry>("trivia_retry");
}

// Spelled out for the same reason: the texts do not depend on the enumerators' names.
void Describe(Engine::EnumBuilder<AdsType>& values) {
  using enum AdsType;
  values.Value<Interstitial>("interstitial")
      .Value<Rewarded>("rewarded")
      .Value<Banner>("banner")
      .Value<SurveyWall>("survey_wall");
}

}  // namespace Zelkin
