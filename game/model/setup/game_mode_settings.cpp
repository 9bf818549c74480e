/*
 * Loads the settings of one mode and writes them into the game configuration. Both assets are
 * loaded and checked before the first assignment, so a failed load throws with the configuration
 * unchanged.
 */
#include "game/model/setup/game_mode_settings.h"

#include "engine/files/resources.h"
#include "framework/economy/shop/shop_config.h"
#include "game/wordsearch/data/wsr_level_model.h"
#include "game/wordstack/data/ws_level_model.h"

namespace Zelkin {

void GameModeSettings::Describe(Engine::TypeBuilder<GameModeSettings>& type) {
  type.Base<Asset>()
      .Field("GameModeData", &GameModeSettings::_gameModeData)
      .Field("Shop", &GameModeSettings::_shop)
      .Field("StackLevels", &GameModeSettings::_stackLevels)
      .Field("StackCrossedLevels", &GameModeSettings::_stackCrossedLevels)
      .Field("SearchLevels", &GameModeSettings::_searchLevels);
}

void GameModeSettings::Select(std::string_view modeName) {
  Engine::Resources& resources = Engine::Resources::Get();
  const auto settings = resources.Load<GameModeSettings>(Engine::Format("settings/modes/{0}", modeName));
  const auto config = resources.Load<GameConfig>("gamedata/game_config");
  if (!settings || !config) throw std::runtime_error(Engine::Format("The settings of {0} cannot be loaded", modeName));
  config->GameModeData = settings->_gameModeData;
  // A mode without a shop keeps the one the configuration already has.
  if (settings->_shop) config->ShopConfig = settings->_shop;
  // Unlike the shop, the level tables are assigned even when null, which clears those the mode
  // does not name.
  config->StackLevelsConfigTabular = settings->_stackLevels;
  config->StackCrossedLevelsConfigTabular = settings->_stackCrossedLevels;
  config->SearchLevelsConfigTabular = settings->_searchLevels;
  // Comes last, so that it works on the mode's tables and not on the ones they replace.
  config->RegisterAllConfigs();
}

}  // namespace Zelkin
