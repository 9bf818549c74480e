#pragma once

#include <string>
#include <vector>

#include "framework/gamedata/config/base_config.h"

namespace Veltrane {

/// A row of a bundle catalogue, as it was written.
struct AssetBundleConfig {
  static void Describe(Engine::TypeBuilder<AssetBundleConfig>& type) {
    type.Field("name", &AssetBundleConfig::Name)
        .Field("version", &AssetBundleConfig::Version)
        .Field("dependencies", &AssetBundleConfig::Dependencies);
  }

  std::string Name;
  std::string Version;
  std::vector<std::string> Dependencies;
};

/// A remote catalogue as a piece of the game's configuration.
class AssetBundleListConfig final : public BaseConfig {
 public:
  static void Describe(Engine::TypeBuilder<AssetBundleListConfig>& type) {
    type.Base<BaseConfig>().Field("assetBundleConfig", &AssetBundleListConfig::AssetBundleConfig);
  }

  std::vector<Veltrane::AssetBundleConfig> AssetBundleConfig;
};

}  // namespace Veltrane
