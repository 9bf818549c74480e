#pragma once

#include <map>
#include <memory>

#include "game/model/economy/commodity_type.h"
#include "game/model/modes/game_mode.h"
#include "game/model/tables/game_mode_data.h"

namespace Zelkin {

class GameConfig;
class GameDataProxy;
class GameModel;
class PlayerCrossWordModel;
class PlayerCrosswordCrossedModel;
class PlayerUncrossModel;
class PlayerWordSearchModel;
class PlayerWordStackCrossedModel;
class PlayerWordStackModel;
class TriviaPlayerModel;

/// The registry of modes. One of them is played; the configuration says which.
class GameModeManager final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<GameModeManager>& type);

  /// Registers a mode, made from this manager and what else it wants.
  template <class Mode, class... Args>
  void Add(Zelkin::GameMode value, Args&&... args) {
    _gameModes[value] = std::make_unique<Mode>(*this, std::forward<Args>(args)...);
  }

  /// The played mode; null without a configuration. Throws std::out_of_range for a value that is no mode.
  IGameMode* GameMode() const;
  // The current ones, or null
  GameConfig* Config() const;
  GameModel* Model() const;
  /// Its switch is on and the player has reached its level. False for what is no boost.
  bool IsBoostUnlocked(CommodityType type) const;

  /// The player's progress in the played theme, created at level 1 on first use; null while no player is loaded.
  PlayerWordStackModel* GetPlayerWordStackModelByTheme() const;
  PlayerWordSearchModel* GetPlayerWordSearchModelByTheme() const;
  PlayerCrossWordModel* GetPlayerCrossWordModelByTheme() const;
  PlayerUncrossModel* GetPlayerUncrossWordModelByTheme() const;
  TriviaPlayerModel* GetPlayerTriviaModelByTheme() const;
  PlayerCrosswordCrossedModel* GetPlayerCrosswordCrossedModelByTheme() const;
  PlayerCrosswordCrossedModel* GetPlayerCrosswordUncrossedModelByTheme() const;
  PlayerCrosswordCrossedModel* GetPlayerVessenThemeWheelModelByTheme() const;
  PlayerCrosswordCrossedModel* GetPlayerVessenThemeHintWheelModelByTheme() const;
  PlayerWordStackCrossedModel* GetPlayerWordStackCrossedModelByTheme() const;

 private:
  GameDataProxy* _gameDataProxy = nullptr;
  std::map<Zelkin::GameMode, std::unique_ptr<IGameMode>> _gameModes;
};

/// The mode that is played; only while there is a configuration.
IGameMode& PlayedMode();

}  // namespace Zelkin
