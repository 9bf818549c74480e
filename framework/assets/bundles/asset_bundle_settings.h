/*
 * Holds the endpoints and the naming rule that the bundle manager works with; Setup picks an
 * endpoint by environment.
 */
#pragma once

#include <string>

#include "engine/object/type.h"
#include "framework/core/environment/environment.h"

namespace Veltrane {

/// Where bundles are downloaded from: Url/Name/platform/version/bundle.
struct AssetBundleEndpoint {
  static constexpr const char* DefaultGame = "basegame";
  static constexpr const char* DefaultServer = "";  // no server: every download fails at once
  static void Describe(Engine::TypeBuilder<AssetBundleEndpoint>& type);

  std::string Name = DefaultGame;
  EnvironmentType Type = EnvironmentType::Production;
  std::string Url = DefaultServer;
};

struct AssetBundleSettings {
  static void Describe(Engine::TypeBuilder<AssetBundleSettings>& type);

  // Only Type is given here; the other members keep their defaults.
  AssetBundleEndpoint IntegrationEndpoint{.Type = EnvironmentType::Development};
  AssetBundleEndpoint ProductionIosEndpoint;
  AssetBundleEndpoint ProductionAndroidEndpoint;
  // Applied when a download or asset request routine starts, before it looks up or claims the
  // name.
  bool TransformNamesToLowercase = false;
};

}  // namespace Veltrane
