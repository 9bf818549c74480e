#pragma once

#include <memory>
#include <string_view>

#include "game/model/config/game_config.h"

namespace Zelkin {

/// What sets one mode's game apart from the others: content/settings/modes/, a file a mode.
class GameModeSettings final : public Engine::Asset {
 public:
  static void Describe(Engine::TypeBuilder<GameModeSettings>& type);

  /// Makes the built-in configuration that of a mode; call it before the services are set up.
  /// Throws std::runtime_error when the mode has no settings.
  static void Select(std::string_view modeName);

 private:
  GameModeData _gameModeData;
  std::shared_ptr<Veltrane::ShopConfig> _shop;  // for a mode with other boosts than the boards have
  // Only the played mode's levels are read.
  std::shared_ptr<StackLevelsConfigTabular> _stackLevels;
  std::shared_ptr<StackCrossedLevelsConfigTabular> _stackCrossedLevels;
  std::shared_ptr<SearchLevelsConfigTabular> _searchLevels;
};

}  // namespace Zelkin
