/*
 * Turns the three kinds of asset names into bundle names, to request the bundles early or to ask
 * whether they have arrived. Both use the same extensions, so the check looks for just what the
 * request fetched.
 */
#include "framework/assets/skeletons/skelda_asset_data.h"

#include "framework/assets/bundles/asset_bundle_manager.h"
#include "framework/assets/bundles/utility.h"
#include "framework/core/services/services.h"
#include "framework/data/attr/attr.h"

namespace Veltrane {

SkeldaAssetData SkeldaAssetData::FromAttr(const Attr& data) {
  // The values go by position and must keep the order of the fields: Json, Atlas, Textures.
  return {data["json"].ToValue<std::string>(), data["atlas"].ToValue<std::string>(),
          data["textures"].AsList().ToList<std::string>()};
}

void SkeldaAssetData::PreDownloadAssets(AssetBundleManager& client) const {
  // "hero" becomes the bundle "hero_json", and the atlas "hero_atlas" becomes "hero_atlas_txt".
  client.DownloadBundleAsyncRequestAndForget(Utility::GetBundleName(Json, Utility::JsonExtension));
  client.DownloadBundleAsyncRequestAndForget(Utility::GetBundleName(Atlas, Utility::TextExtension));
  for (const std::string& texture : Textures) client.DownloadPngAsyncRequestAndForget(texture);
}

bool SkeldaAssetData::AreAllAssetsDownloaded(const AssetBundleManager& client) const {
  // With an empty texture list the json and the atlas alone decide.
  return client.IsAssetBundleDownloaded(Utility::GetBundleName(Json, Utility::JsonExtension)) &&
         client.IsAssetBundleDownloaded(Utility::GetBundleName(Atlas, Utility::TextExtension)) &&
         std::ranges::all_of(Textures, [&](const std::string& texture) { return client.IsPngDownloaded(texture); });
}

bool SkeldaAssetData::AreAllAssetsDownloaded() const {
  // An AssetBundleManager must be registered, since the result is dereferenced without a check.
  return AreAllAssetsDownloaded(*Services::Get().Resolve<AssetBundleManager>());
}

}  // namespace Veltrane
