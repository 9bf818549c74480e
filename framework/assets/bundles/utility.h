#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "engine/device/device.h"

namespace Veltrane {

/// How bundles and their folders are named, on the server and in the build.
class Utility {
 public:
  // What follows an asset's name in the name of its bundle
  static constexpr const char* PictureExtension = "_png";  // whatever the picture's format
  static constexpr const char* JsonExtension = "_json";
  static constexpr const char* TextExtension = "_txt";

  /// The shipped catalogue: a file beside the platform's folder, and the key of its rows.
  static constexpr const char* LocalBundleDataFile = "local_bundle_data.json";
  static constexpr const char* LocalBundleDataKey = "local_bundle_data";

  static const char* GetPlatformForAssetBundles(Engine::Platform platform) {
    return platform == Engine::Platform::Android ? "android_etc" : "ios";
  }
  static const char* GetPlatformName() { return GetPlatformForAssetBundles(Engine::Device::Get().Platform); }

  /// The bundle that holds an asset: "hero.atlas" and "_txt" give "hero_atlas_txt".
  static std::string GetBundleName(std::string asset, std::string_view extension) {
    std::replace(asset.begin(), asset.end(), '.', '_');
    return asset.append(extension);
  }
};

}  // namespace Veltrane
