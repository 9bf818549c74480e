/*
 * Parses the ads section into named configurations and picks the active one. The default is built
 * first, because each of the others takes its missing values from it. The choice is made once, at
 * the end of construction, and AdsModel then only looks up the stored name.
 */
#include "game/features/ads/config/video_ads_config_collection.h"

#include "framework/util/log/log.h"

namespace Zelkin {

VideoAdsGlobals::VideoAdsGlobals(const Veltrane::Attr& section)
    : _campaigns(GlobalsConfigParser::ParseGlobalJson(section)) {
  ForcedConfig = GetConfigForCampaign(kForcedAdsConfig);
  SuggestedConfig = GetConfigForCampaign(kSuggestedAdsConfig);
  // The two reserved names are erased only after they have been read. From here on
  // GetConfigForCampaign answers with an empty string for them, as for an unknown campaign.
  for (const char* name : {kForcedAdsConfig, kSuggestedAdsConfig, ""}) _campaigns.erase(name);
}

std::string VideoAdsGlobals::GetConfigForCampaign(std::string_view name) const {
  return GlobalsConfigParser::GetGlobalOrDefaultValue<std::string>(_campaigns, name, "");
}

VideoAdsConfigCollection::VideoAdsConfigCollection(const Veltrane::Attr& config) {
  const Veltrane::AttrDic ads = config[KAdsKey].AsDic();
  if (!ads.ContainsKey(KDefaultConfigKey)) {
    LogE("Ads default config NOT FOUND!!!!");
    // Both the map and the active name stay empty, so AdsModel falls through to the set with all
    // ads off.
    return;
  }
  if (ads.ContainsKey(KGlobalsConfigKey)) {
    _globals = VideoAdsGlobals(ads[KGlobalsConfigKey]);
  } else {
    LogW("Ads global configuration NOT FOUND!!!!");
  }
  const VideoAdsConfig fallback(GlobalsConfigParser::ParseGlobalJson(ads[KDefaultConfigKey]), KDefaultConfigKey,
                                nullptr);
  _configs.Set(KDefaultConfigKey, fallback);
  for (const auto& [name, section] : ads) {
    if (name == KDefaultConfigKey || name == KGlobalsConfigKey) continue;
    _configs.Set(name, VideoAdsConfig(GlobalsConfigParser::ParseGlobalJson(section), name, &fallback));
  }
  // This must follow the loop, since ActiveConfig accepts only names already in _configs.
  _active = ActiveConfig();
}

std::string VideoAdsConfigCollection::ActiveConfig() const {
  if (ValidateConfig(_globals.ForcedConfig)) return _globals.ForcedConfig;
  if (ValidateConfig(_globals.SuggestedConfig)) return _globals.SuggestedConfig;
  return KDefaultConfigKey;
}

const VideoAdsConfig& VideoAdsConfigCollection::AdsModel() const {
  if (const VideoAdsConfig* active = _configs.Find(_active)) return *active;
  static const VideoAdsConfig adsOff;
  return adsOff;
}

bool VideoAdsConfigCollection::ValidateConfig(const std::string& name) const {
  // An empty name means that nothing was chosen, which is no error.
  if (name.empty()) return false;
  if (_configs.contains(name)) return true;
  LogE("CONFIG [" + name + "] NOT FOUND");
  return false;
}

}  // namespace Zelkin
