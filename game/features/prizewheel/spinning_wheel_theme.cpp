/*
 * Turns one configuration section into a wheel theme and works out which of its pictures must be
 * fetched. The constructor copies the texts and the slice art, and the two slice getters later map
 * a slice number onto the art lists by wrapping round. For downloads, the art names are first
 * filtered against two atlases. The request and the readiness check both use that filtered list,
 * so they agree on which pictures count.
 */
#include "game/features/prizewheel/spinning_wheel_theme.h"

#include <algorithm>

#include "engine/draw/sprite.h"
#include "engine/files/resources.h"
#include "framework/assets/bundles/asset_bundle_manager.h"
#include "framework/core/services/services.h"
#include "framework/data/attr/attr.h"

namespace Zelkin {
namespace {

// A missing key gives an empty optional rather than 0, so IsTimed can tell a wheel without a
// window from one whose window starts at 0.
std::optional<std::int64_t> ReadTimestamp(const Veltrane::AttrDic& data, const char* key) {
  return data.ContainsKey(key) ? std::optional(data[key].ToLong()) : std::nullopt;
}

std::vector<std::string> WithoutAtlasArt(std::vector<std::string> names) {
  for (const char* path : {"pictures/wheel", "pictures/icons"}) {
    const auto atlas = Engine::Resources::Get().Load<Engine::Atlas>(path);
    // An atlas that fails to load removes nothing, so its names stay in the list and count as
    // pictures to download.
    if (atlas) std::erase_if(names, [&](const std::string& name) { return atlas->Find(name) != nullptr; });
  }
  return names;
}

}  // namespace

SpinningWheelTheme::SpinningWheelTheme(const Veltrane::AttrDic& data)
    : Id(data["id"].ToInt()),
      TsStart(ReadTimestamp(data, "start_timestamp")),
      TsFinish(ReadTimestamp(data, "end_timestamp")) {
  const auto text = [&](const char* key) { return data[key].ToValue<std::string>(); };
  Cost = text("cost");
  RewardsId = text("rewards");
  TitleTid = text("title_tid");
  AssetScreenBackground = text("screen_background");
  AssetWheelBackground = text("background");
  AssetWheelSelector = text("selector");
  AssetWheelCenter = text("wheel_center");
  AssetWheelTabBackground = text("tab_background");
  AssetWheelTabIcon = text("tab_icon");
  AssetWheelButtonIcon = text("button_icon");
  AssetWheelDecorationTopLeft = text("decoration_top_left");
  AssetWheelDecorationBottomRight = text("decoration_bottom_right");
  AssetWheelDecorationBasic = text("decoration_basic");
  AssetWheelDecorationUnderWheel = text("decoration_under_wheel");

  AssetWheelPieNormals = data["pie_normal_multiple"].AsList().ToList<std::string>();
  // The single name is stored even when it is empty, so the list has at least one element and the
  // modulo in GetAssetPieNormal cannot divide by zero.
  if (AssetWheelPieNormals.empty()) AssetWheelPieNormals = {text("pie_normal")};
  AssetWheelPieSpecials = data["pie_special_multiple"].AsList().ToList<std::string>();
  // Here an empty name is left out, because an empty list is what makes HasCustomAssetPieSpecial
  // false and sends special slices to the normal art.
  if (AssetWheelPieSpecials.empty() && !text("pie_special").empty()) AssetWheelPieSpecials = {text("pie_special")};
}

const std::string& SpinningWheelTheme::GetAssetPieNormal(int pieIndex) const {
  // With 3 names, slices 0 to 4 get names 0, 1, 2, 0, 1. The index must not be negative, since it
  // is converted to the unsigned size type before the modulo.
  return AssetWheelPieNormals[pieIndex % AssetWheelPieNormals.size()];
}

const std::string& SpinningWheelTheme::GetAssetPieSpecial(int pieIndex) const {
  // This test also guards the modulo below, which needs a list that is not empty.
  if (!HasCustomAssetPieSpecial()) return GetAssetPieNormal(pieIndex);
  return AssetWheelPieSpecials[pieIndex % AssetWheelPieSpecials.size()];
}

std::vector<std::string> SpinningWheelTheme::DownloadableTextures() const {
  std::vector<std::string> names{AssetScreenBackground,       AssetWheelBackground,
                                 AssetWheelSelector,          AssetWheelCenter,
                                 AssetWheelDecorationTopLeft, AssetWheelDecorationBottomRight,
                                 AssetWheelDecorationBasic,   AssetWheelDecorationUnderWheel,
                                 AssetWheelTabBackground,     AssetWheelTabIcon,
                                 AssetWheelButtonIcon};
  names.insert(names.end(), AssetWheelPieNormals.begin(), AssetWheelPieNormals.end());
  names.insert(names.end(), AssetWheelPieSpecials.begin(), AssetWheelPieSpecials.end());
  return names;
}

void SpinningWheelTheme::PreDownloadAssets() const {
  auto* bundles = Veltrane::Services::Get().Resolve<Veltrane::AssetBundleManager>();
  for (const std::string& name : WithoutAtlasArt(DownloadableTextures()))
    bundles->DownloadPngAsyncRequestAndForget(name);
}

bool SpinningWheelTheme::AreAllAssetsDownloaded() const {
  const auto* bundles = Veltrane::Services::Get().Resolve<Veltrane::AssetBundleManager>();
  // One picture that is not there yet makes the answer false. When the atlases hold every name,
  // the list is empty and all_of gives true without any download.
  return std::ranges::all_of(WithoutAtlasArt(DownloadableTextures()),
                             [bundles](const std::string& name) { return bundles->IsPngDownloaded(name); });
}

}  // namespace Zelkin
