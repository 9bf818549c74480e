/*
 * Binds the rows of the tile skin table and the list that holds them to their names in the data.
 * Colours stay plain text at this stage.
 */
#include "game/model/config/tile_config.h"

namespace Zelkin {

void TileConfig::Describe(Engine::TypeBuilder<TileConfig>& type) {
  type.Base<ConfigRow>()
      .Field("Tile_bundle", &TileConfig::Tile_bundle, Column())
      .Field("Tile_bundle_unselected", &TileConfig::Tile_bundle_unselected, Column())
      .Field("Tile_bundle_selected", &TileConfig::Tile_bundle_selected, Column())
      .Field("Tile_bundle_hint", &TileConfig::Tile_bundle_hint, Column())
      .Field("LetterColor", &TileConfig::LetterColor, Column())
      .Field("LetterColorHinted", &TileConfig::LetterColorHinted, Column())
      .Field("OutlineColor", &TileConfig::OutlineColor, Column())
      .Field("ShadowColor", &TileConfig::ShadowColor, Column())
      .Field("Unlock_level", &TileConfig::Unlock_level, Column());
}

std::string TileConfig::ToString() const {
  // What is printed as TileBundle is the bundle of the unselected preview, not the prefix in
  // Tile_bundle.
  return Engine::Format("Id: {0}\nTileBundle: {1}\nUnlock_level: {2}\n", Id, Tile_bundle_unselected, Unlock_level);
}

void TileRewardCollectionConfig::Describe(Engine::TypeBuilder<TileRewardCollectionConfig>& type) {
  // The same name serves on two levels: GameConfig binds this whole table under it, and the table
  // binds its list of rows under it again.
  type.Base<ConfigTable>().Field("TileRewardCollectionConfigTabular",
                                 &TileRewardCollectionConfig::TileRewardCollectionConfigTabular, Table());
}

}  // namespace Zelkin
