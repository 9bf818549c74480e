/*
 * Does for tile skins what the theme providers do for backgrounds: the config provider searches
 * the unlock rows, and the player provider equips a skin by storing its id in the game model. The
 * skin in use comes from that id, not from the level.
 */
#include "game/features/themes/player_tile_reward_provider.h"

#include "game/model/config/game_data_proxy.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/game_model.h"

namespace Zelkin {

void TileCollectionConfigProvider::Describe(Engine::TypeBuilder<TileCollectionConfigProvider>& type) {
  type.Required(&TileCollectionConfigProvider::_gameDataProxy);
}

UnlockTrack<TileConfig> TileCollectionConfigProvider::Track() const {
  const GameConfig* config = _gameDataProxy->Config();
  if (!config || !config->TileRewardCollectionConfigTabular) return {};
  return {config->TileRewardCollectionConfigTabular->TileRewardCollectionConfigTabular.Configs()};
}

TileProgressModel TileCollectionConfigProvider::GetTileProgressModel(int level) const {
  // The first part fills the UnlockProgress base, the second the neighbors. With unlocks at 4 and
  // 12, level 4 still counts the first row as next, at 4 out of 4; level 5 gives 1 out of 8.
  return {Track().Progress(level), Track().Around(level)};
}

void PlayerTileRewardProvider::Describe(Engine::TypeBuilder<PlayerTileRewardProvider>& type) {
  type.Required(&PlayerTileRewardProvider::_gameDataProxy)
      .Required(&PlayerTileRewardProvider::_gameModeManager)
      .Required(&PlayerTileRewardProvider::_tileCollectionConfigProvider);
}

void PlayerTileRewardProvider::UpdateTile() {
  const int completed = _gameModeManager->GameMode()->CurrentLevel() - 1;
  // When no row unlocks at exactly this level, the equipped skin stays.
  if (const auto tile = _tileCollectionConfigProvider->Track().At(completed)) EquipTile(*tile);
}

void PlayerTileRewardProvider::EquipTile(const TileConfig& tile) {
  _gameDataProxy->Model()->EquipTile.TileId = tile.Id;
}

std::shared_ptr<TileConfig> PlayerTileRewardProvider::EquippingThemeConfig() const {
  // An id that is no longer in the table falls back to the first row.
  return _tileCollectionConfigProvider->GetTileById(_gameDataProxy->Model()->EquipTile.TileId, true);
}

}  // namespace Zelkin
