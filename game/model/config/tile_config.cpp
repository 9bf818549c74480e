#include "game/model/config/tile_config.h"

namespace Zelkin {

void TileConfig::Describe(Engine::TypeBuilder<TileConfig>& type) {
  type.Base<ConfigRow>()
      .Field("Tile_bundle", &TileConfig::Tile_bundle)
      .Field("Tile_bundle_unselected", &TileConfig::Tile_bundle_unselected)
      .Field("Tile_bundle_selected", &TileConfig::Tile_bundle_selected)
      .Field("Tile_bundle_hint", &TileConfig::Tile_bundle_hint)
      .Field("LetterColor", &TileConfig::LetterColor)
      .Field("LetterColorHinted", &TileConfig::LetterColorHinted)
      .Field("OutlineColor", &TileConfig::OutlineColor)
      .Field("ShadowColor", &TileConfig::ShadowColor)
      .Field("Unlock_level", &TileConfig::Unlock_level);
}

std::string TileConfig::ToString() const {
  return Engine::Format("Id: {0}\nTileBundle: {1}\nUnlock_level: {2}\n", Id, Tile_bundle_unselected, Unlock_level);
}

void TileRewardCollectionConfig::Describe(Engine::TypeBuilder<TileRewardCollectionConfig>& type) {
  type.Base<ConfigTable>().Field("TileRewardCollectionConfigTabular",
                                 &TileRewardCollectionConfig::TileRewardCollectionConfigTabular, ReplacedByBackend());
}

}  // namespace Zelkin
