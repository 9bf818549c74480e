#pragma once

#include <memory>
#include <string_view>

#include "game/model/config/game_config.h"

namespace Veltrane {
class GameDataLoaderAsset;
}

namespace Zelkin {

/// Where one mode's game differs from the usual one: a file of content/settings/modes/, for the modes that need one.
class GameModeSettings final : public Engine::Asset {
 public:
  static void Describe(Engine::TypeBuilder<GameModeSettings>& type);

  /// Makes the built-in configuration that of a mode; call it before the services are set up.
  static void Select(std::string_view modeName);
  /// The built-in configuration of the selected mode and the model of a new player, as the resources have them now.
  /// Throws std::runtime_error when one of their files is missing or broken.
  static std::shared_ptr<Veltrane::GameDataLoaderAsset> LoadBuiltInData();

 private:
  void ApplyTo(GameConfig& config) const;
  bool HasLevels() const;

  ThemeMode _theme = ThemeMode::PALLOMAR;
  std::shared_ptr<Veltrane::ShopConfig> _shop;  // for a mode with other boosts than the boards have
  // Only the played mode's levels are read.
  std::shared_ptr<StackLevelsConfigTabular> _stackLevels;
  std::shared_ptr<StackCrossedLevelsConfigTabular> _stackCrossedLevels;
  std::shared_ptr<SearchLevelsConfigTabular> _searchLevels;
};

}  // namespace Zelkin
