#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "game/board/tiles/custom_tile.h"
#include "game/model/config/globals_config_parser.h"

namespace Zelkin {

/// The "vanity" section of the configuration document: skins for tiles and wheel. A missing global reads as 0, false,
/// empty or null.
class VanityConfig {
 public:
  template <class Item>
  using ById = Engine::OrderedMap<std::string, std::shared_ptr<Item>>;

  GlobalsMap Globals;
  ById<VanityItem> AllVanityItems;
  ById<CustomTile> Tiles;
  ById<CustomWheel> Wheels;

  bool Enabled() const { return Global("enabled").ToBool(); }
  int MinLevel() const { return Global("minimum_level").ToInt(); }
  std::string MinVersion() const { return Global("minimum_version").ToString(); }
  int MinTutorialLevel() const { return Global("minimum_tutorial_level").ToInt(); }
  std::int64_t TimeBetweenAdsPurchase() const { return Global("time_between_ads_purchase").ToLong(); }
  int AdsBeforeCooldown() const { return Global("ads_before_cooldown").ToInt(); }
  std::shared_ptr<CustomTile> OpponentDefaultTile() const;

  std::vector<std::shared_ptr<VanityItem>> GetItemsByType(VanityItem::ItemType type) const;

 private:
  Veltrane::Attr Global(std::string_view name) const;
};

struct VanityConfigParser {
  /// Bad items are left out one by one; of two with one id the first counts.
  static std::shared_ptr<VanityConfig> Parse(const Veltrane::Attr& data);
};

}  // namespace Zelkin
