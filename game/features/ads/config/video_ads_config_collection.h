#pragma once

#include <string>

#include "game/features/ads/config/video_ads_config.h"

namespace Zelkin {

/// Says which of the ads configurations applies.
class VideoAdsGlobals {
 public:
  static constexpr const char* kForcedAdsConfig = "forced_config";
  static constexpr const char* kSuggestedAdsConfig = "suggested_config";

  VideoAdsGlobals() = default;
  explicit VideoAdsGlobals(const Veltrane::Attr& section);

  std::string ForcedConfig, SuggestedConfig;
  /// Empty for a campaign that has no configuration.
  std::string GetConfigForCampaign(std::string_view name) const;

 private:
  GlobalsMap _campaigns;
};

/// The "ads" section of the configuration document: named configurations, of which one is active.
class VideoAdsConfigCollection {
 public:
  static constexpr const char* KAdsKey = "ads";
  static constexpr const char* KDefaultConfigKey = "default";
  static constexpr const char* KGlobalsConfigKey = "globals";

  /// From the document's "config".
  explicit VideoAdsConfigCollection(const Veltrane::Attr& config);

  /// The forced configuration, else the suggested one, else the default. Logs a name that has no configuration.
  std::string ActiveConfig() const;
  /// The active configuration. When the section has no default, one in which all ads are off.
  const VideoAdsConfig& AdsModel() const;
  /// A name that is not empty and has no configuration is logged.
  bool ValidateConfig(const std::string& name) const;

 private:
  Engine::OrderedMap<std::string, VideoAdsConfig> _configs;
  VideoAdsGlobals _globals;
  std::string _active;  // cached: the ad rules ask several times a second
};

}  // namespace Zelkin
