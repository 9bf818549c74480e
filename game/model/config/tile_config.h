#pragma once

#include "game/model/tables/config_table.h"

namespace Zelkin {

/// A tile skin that the player unlocks.
class TileConfig final : public ConfigRow {
 public:
  static void Describe(Engine::TypeBuilder<TileConfig>& type);

  std::string Tile_bundle;                                                     // the prefix of the pictures below
  std::string Tile_bundle_unselected, Tile_bundle_selected, Tile_bundle_hint;  // bundles of the previews
  std::string LetterColor, LetterColorHinted, OutlineColor, ShadowColor;       // for ColorHelper
  int Unlock_level = 0;  // the number of completed levels that unlocks it

  std::string QuarrickTileSelected() const { return Tile_bundle + "_SPR_TILE_SELECTED"; }
  std::string QuarrickTileOnHold() const { return Tile_bundle + "_SPR_TILE_SELECTED_ONHOLD"; }
  std::string QuarrickTileOnHoldGlow() const { return QuarrickTileOnHold(); }
  std::string QuarrickTileEmpty() const { return Tile_bundle + "_SPR_TILE_IDLE"; }
  std::string QuarrickTileUnselected() const { return Tile_bundle + "_SPR_TILE_IDLE_LETTER"; }
  std::string QuarrickTileWrong() const { return Tile_bundle + "_SPR_TILE_WRONG"; }
  std::string QuarrickTileHinted() const { return Tile_bundle + "_SPR_TILE_HINT"; }

  std::string ToString() const;
};

class TileRewardCollectionConfig final : public ConfigTable {
 public:
  static void Describe(Engine::TypeBuilder<TileRewardCollectionConfig>& type);
  Veltrane::ListBaseConfig<TileConfig> TileRewardCollectionConfigTabular;  // by ascending unlock level
};

}  // namespace Zelkin
