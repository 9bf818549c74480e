#pragma once

#include "game/features/themes/unlock_track.h"
#include "game/model/config/tile_config.h"

namespace Zelkin {

class GameDataProxy;
class GameModeManager;

struct TileProgressModel : UnlockProgress {
  UnlockTrack<TileConfig>::Neighbors TileRewardConfigs;  // the last one unlocked, the next and the one after it
};

/// The tile skins of the configuration.
class TileCollectionConfigProvider final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<TileCollectionConfigProvider>& type);

  /// Valid until the configuration is loaded again.
  UnlockTrack<TileConfig> Track() const;
  /// `level` is the number of completed levels.
  TileProgressModel GetTileProgressModel(int level) const;
  /// The default is the first row.
  std::shared_ptr<TileConfig> GetTileById(std::string_view id, bool returnDefaultIfNull) const {
    return Track().Find(id, returnDefaultIfNull);
  }

 private:
  GameDataProxy* _gameDataProxy = nullptr;
};

/// The player's tile skin.
class PlayerTileRewardProvider final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<PlayerTileRewardProvider>& type);

  /// Equips the skin that the last completed level unlocks, if any.
  void UpdateTile();
  void EquipTile(const TileConfig& tile);
  /// The equipped skin, else the first; null when there are none.
  std::shared_ptr<TileConfig> EquippingThemeConfig() const;

 private:
  GameDataProxy* _gameDataProxy = nullptr;
  GameModeManager* _gameModeManager = nullptr;
  TileCollectionConfigProvider* _tileCollectionConfigProvider = nullptr;
};

}  // namespace Zelkin
