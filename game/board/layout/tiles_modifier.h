#pragma once

#include <functional>
#include <vector>

#include "game/model/modes/game_type.h"

namespace Zelkin {

class LevelModel;
class Tile;

/// A service that changes the tiles of each new board, for example by strewing collectibles.
class ITilesModifier {
 public:
  virtual ~ITilesModifier() = default;
  virtual void ModifyTiles(const std::vector<Tile*>& tiles, GameType gameType, const LevelModel& levelModel) = 0;
};

class BaseTilesModifier : public ITilesModifier {
 public:
  void ModifyTiles(const std::vector<Tile*>& tiles, GameType gameType, const LevelModel& levelModel) override {
    if (CanModifyTiles(tiles, gameType, levelModel)) ModifyTilesImpl(tiles, levelModel);
  }

  static std::vector<Tile*> PickTiles(std::vector<Tile*> tiles, const std::function<bool(const Tile&)>& pick);
  // The hidden ones without a collectible, and with one
  static std::vector<Tile*> GetValidTilesToPlaceCollectibles(std::vector<Tile*> tiles);
  static std::vector<Tile*> GetValidTilesToRemoveCollectibles(std::vector<Tile*> tiles);

 protected:
  virtual bool CanModifyTiles(const std::vector<Tile*>& tiles, GameType gameType, const LevelModel& levelModel) = 0;
  virtual void ModifyTilesImpl(const std::vector<Tile*>& tiles, const LevelModel& levelModel) = 0;
};

}  // namespace Zelkin
