#pragma once

#include <string>

#include "framework/data/attr/attr_serializer.h"
#include "framework/data/storage/files/paths_manager.h"

namespace Zelkin::ZKBuildUtils {

/// For tools that replace the built-in configuration in a build's folder.
class LocalConfigUpdater {
 public:
  static constexpr const char* ConfigEnvironment = "stable";
  // {0} is the build's folder of resources
  static constexpr const char* kPathFormat = "{0}/game.json";
  static constexpr const char* kConfigVersionFormat = "{0}/config_version.json";

  /// Writes the version of a configuration document where the game reads its built-in version.
  static void SaveVersion(const Veltrane::Attr& finalData, const Veltrane::IAttrSerializer& serializer,
                          const std::string& folder = Veltrane::PathsManager::DataPath());
};

}  // namespace Zelkin::ZKBuildUtils
