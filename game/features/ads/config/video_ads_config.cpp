/*
 * Builds one set of ad rules from a map of entries laid over a fallback set, then answers
 * questions about forced levels and interstitial frequency. Plain settings are read once, in the
 * constructor, into public fields. The frequency questions first go through TierLevel, which gives
 * the player's current level only where a frequency model applies.
 */
#include "game/features/ads/config/video_ads_config.h"

#include <algorithm>

#include "framework/core/services/services.h"
#include "framework/util/log/log.h"
#include "game/model/modes/game_mode_manager.h"

namespace Zelkin {

VideoAdsConfig::VideoAdsConfig(GlobalsMap entries, std::string name, const VideoAdsConfig* fallback) {
  // This copy has to come first, as it also brings along the fallback's name and entries, which
  // the next two lines replace.
  if (fallback) *this = *fallback;
  ConfigName = std::move(name);
  _entries = std::move(entries);

  // The field's present value doubles as the default, so a missing key keeps what the fallback
  // had. Without a fallback it keeps the initializer: ShowVideoLoading stays true.
  const auto read = [this](const char* key, auto& value) {
    value = GlobalsConfigParser::GetGlobalOrDefaultValue(_entries, key, value);
  };
  read(KRewardedVideosEnabledKey, RewardedVideosEnabled);
  read(KRewardedVideoUiButtonEnabledKey, RewardedVideoUiButtonEnabled);
  read(KRewardedVideoUiButtonMinLevelKey, RewardedVideoUiButtonMinLevel);
  read(KRewardedVideoUiStorePopupEnabledKey, RewardedVideoUiStorePopupEnabled);
  read(KRewardedVideosBoardAndStoreMaxPerDayKey, RewardedVideosBoardAndStoreMaxPerDay);
  read(KInterstitialVideosEnabledKey, InterstitialVideosEnabled);
  read(KInterstitialVideoMinLevelKey, InterstitialVideoMinLevel);
  read(KShowVideoLoadingKey, ShowVideoLoading);
  read(KInterstitialRemainingWordsLoadingKey, InterstitialRemainingWordsLoading);
  read(KSurveysEnabledKey, SurveysEnabled);

  const auto findRequired = [&](const char* key) {
    const Veltrane::Attr* value = _entries.Find(key);
    // Only a configuration without a fallback reports the gap. With one, the copied levels or
    // tiers simply stay in force.
    if (!value && !fallback) LogE(Engine::Format("Default value for [{0}] NOT SET", key));
    return value;
  };
  if (const auto* levels = findRequired(KInterstitialForcedLevelsKey)) {
    _forcedLevels = GlobalsConfigParser::AttrToList<int>(*levels);
  }
  if (const auto* tiers = findRequired(KInterstitialFrequencyKey)) {
    // The copy shares its model with the fallback, so a new one is made and only this pointer
    // changes.
    _levelEndFrequency = std::make_shared<InterstitialsFrequencyModel>(tiers->AsList());
  }
}

Veltrane::Attr VideoAdsConfig::GetAdsGlobal(std::string_view name) const {
  const Veltrane::Attr* value = _entries.Find(name);
  return value ? *value : Veltrane::AttrValue();
}

bool VideoAdsConfig::AreInterstitialAdsForcedInLevel(int level) const {
  return std::ranges::find(_forcedLevels, level) != _forcedLevels.end();
}

int VideoAdsConfig::GetInterstitialShowInterval(int index, AdsSource source) const {
  const auto level = TierLevel(source);
  return level ? _levelEndFrequency->GetVideoShowInterval(index, *level) : 0;
}

std::int64_t VideoAdsConfig::GetInterstitialVideosMinimumCooldownByLevelTier(AdsSource source) const {
  const auto level = TierLevel(source);
  return level ? _levelEndFrequency->GetCooldown(*level) : 0;
}

std::optional<int> VideoAdsConfig::TierLevel(AdsSource source) const {
  if (source != AdsSource::PushLevelEnd || !_levelEndFrequency) return std::nullopt;
  IGameMode* mode = Veltrane::Services::Get().Resolve<GameModeManager>()->GameMode();
  return mode ? std::optional(mode->CurrentLevel()) : std::nullopt;
}

}  // namespace Zelkin
