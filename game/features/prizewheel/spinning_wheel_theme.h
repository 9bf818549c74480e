#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Veltrane {
class AttrDic;
}

namespace Zelkin {

/// One wheel: its ticket, its list of prizes, its art, and perhaps a time window.
struct SpinningWheelTheme {
  static constexpr const char* kTicket = "spinning_wheel_ticket";
  static constexpr const char* kVipTicket = "spinning_wheel_ticket_vip";

  explicit SpinningWheelTheme(const Veltrane::AttrDic& data);

  int Id = 0;
  std::optional<std::int64_t> TsStart, TsFinish;  // Unix seconds
  std::string Cost;                               // the currency of which a spin takes one
  std::string RewardsId, TitleTid;

  // Sprites of the atlases "wheel" and "icons"
  std::string AssetScreenBackground, AssetWheelBackground, AssetWheelSelector, AssetWheelCenter;
  std::string AssetWheelTabBackground, AssetWheelTabIcon, AssetWheelButtonIcon;
  std::vector<std::string> AssetWheelPieNormals, AssetWheelPieSpecials;
  // Pictures in bundles; each is optional
  std::string AssetWheelDecorationTopLeft, AssetWheelDecorationBottomRight, AssetWheelDecorationBasic;
  std::string AssetWheelDecorationUnderWheel;

  bool IsTimed() const { return TsStart && TsFinish; }
  /// Both ends of the window are excluded.
  bool IsOpenAt(std::int64_t now) const { return IsTimed() && *TsStart < now && now < *TsFinish; }

  bool HasCustomAssetPieSpecial() const { return !AssetWheelPieSpecials.empty(); }
  /// The index counts the slices of that kind; the names repeat around the wheel.
  const std::string& GetAssetPieNormal(int pieIndex) const;
  const std::string& GetAssetPieSpecial(int pieIndex) const;

  /// All names of art, empty ones too.
  std::vector<std::string> DownloadableTextures() const;
  /// Both pass over art that lies in the atlases, which has no bundle.
  void PreDownloadAssets() const;
  bool AreAllAssetsDownloaded() const;
};

/// Themes are compared by identity: each parse of the configuration makes new ones.
using WheelTheme = std::shared_ptr<const SpinningWheelTheme>;

}  // namespace Zelkin
