#pragma once

#include <string>
#include <vector>

namespace Veltrane {

class AssetBundleManager;
class Attr;

/// The names of a skeleton's assets, each in a bundle of its own.
struct SkeldaAssetData {
  /// From {"json": "hero", "atlas": "hero_atlas", "textures": ["hero_page"]}; what is missing is empty.
  static SkeldaAssetData FromAttr(const Attr& data);

  std::string Json;
  std::string Atlas;
  std::vector<std::string> Textures;

  void PreDownloadAssets(AssetBundleManager& client) const;
  bool AreAllAssetsDownloaded(const AssetBundleManager& client) const;
  bool AreAllAssetsDownloaded() const;
};

}  // namespace Veltrane
