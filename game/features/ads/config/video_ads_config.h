#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "game/features/ads/config/interstitials_frequency_model.h"
#include "game/model/config/globals_config_parser.h"
#include "game/model/player/ads_source.h"

namespace Zelkin {

/// One named set of ad rules.
class VideoAdsConfig {
 public:
  static constexpr const char* KRewardedVideosEnabledKey = "rewarded_videos_enabled";
  static constexpr const char* KRewardedVideoUiButtonEnabledKey = "rewarded_videos_board_button_enabled";
  static constexpr const char* KRewardedVideoUiButtonMinLevelKey = "rewarded_videos_board_button_min_level";
  static constexpr const char* KRewardedVideoUiStorePopupEnabledKey = "rewarded_videos_store_popup_enabled";
  static constexpr const char* KRewardedVideosBoardAndStoreMaxPerDayKey = "rewarded_videos_board_and_store_max_per_day";
  static constexpr const char* KInterstitialVideosEnabledKey = "interstitial_videos_enabled";
  static constexpr const char* KInterstitialVideoMinLevelKey = "interstitial_videos_min_level";
  static constexpr const char* KShowVideoLoadingKey = "videos_show_loading";
  static constexpr const char* KInterstitialRemainingWordsLoadingKey = "interstitial_remaining_words_loading";
  static constexpr const char* KInterstitialForcedLevelsKey = "interstitial_videos_level_map_forced_levels";
  static constexpr const char* KInterstitialFrequencyKey = "interstitial_videos_level_map_frequency_conditions";
  static constexpr const char* KSurveysEnabledKey = "surveys_enabled";

  /// All ads are off.
  VideoAdsConfig() = default;
  /// What the entries leave out comes from the fallback, which is null for the default configuration itself.
  VideoAdsConfig(GlobalsMap entries, std::string name, const VideoAdsConfig* fallback);

  std::string ConfigName;
  bool RewardedVideosEnabled = false;         // unused; RewardedAdsManager asks GetAdsGlobal
  bool RewardedVideoUiButtonEnabled = false;  // unused; "watch_ads_button_enable" is the button's switch
  int RewardedVideoUiButtonMinLevel = 0;
  bool RewardedVideoUiStorePopupEnabled = false;  // unused
  int RewardedVideosBoardAndStoreMaxPerDay = 0;
  bool InterstitialVideosEnabled = false;
  int InterstitialVideoMinLevel = 0;
  bool ShowVideoLoading = true;
  int InterstitialRemainingWordsLoading = 1;  // an interstitial is loaded when no more words than this are left
  bool SurveysEnabled = false;                // unused

  /// An entry of this very configuration, never the fallback's; an empty value when there is none.
  Veltrane::Attr GetAdsGlobal(std::string_view name) const;
  bool AreInterstitialAdsForcedInLevel(int level) const;
  /// These two follow the player's level. They are 0 for a source without a frequency model.
  int GetInterstitialShowInterval(int index, AdsSource source) const;
  std::int64_t GetInterstitialVideosMinimumCooldownByLevelTier(AdsSource source) const;

 private:
  /// None when no frequency model applies.
  std::optional<int> TierLevel(AdsSource source) const;

  GlobalsMap _entries;
  std::vector<int> _forcedLevels;
  std::shared_ptr<const IInterstitialsFrequencyModel> _levelEndFrequency;  // no other source has one
};

}  // namespace Zelkin
