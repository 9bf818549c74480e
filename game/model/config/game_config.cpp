/*
 * Binds the parts of the game's configuration to their field names and looks up single values in
 * the globals maps. The getters differ only in the map and the warning text and share one lookup,
 * so a missing name is treated alike in all of them. The maps are not bound as fields:
 * GlobalsConfigParser fills them from the configuration document.
 */
#include "game/model/config/game_config.h"

#include "framework/core/base/log.h"
#include "framework/economy/hud/hud_config.h"
#include "framework/economy/shop/shop_config.h"
#include "game/features/bonuswords/bonus_word_rewards_collection_config.h"
#include "game/features/themes/theme_config.h"
#include "game/features/themes/tile_config.h"
#include "game/model/config/key_constants.h"
#include "game/model/inventory/game_economy_config.h"
#include "game/model/inventory/game_energy_config.h"
#include "game/model/inventory/new_player_data.h"
#include "game/wordsearch/data/wsr_level_model.h"
#include "game/wordstack/data/ws_level_model.h"

namespace Zelkin {

using Veltrane::Attr;

namespace {

// Returns a value and not a pointer into the map, because a missing name has no entry to point to
// and callers convert the result straight away.
Attr FindOrWarn(const GlobalsMap& map, std::string_view name, const char* warning) {
  if (const Attr* value = map.Find(name)) return *value;
  // The name becomes a std::string first, since a string_view cannot be joined to a char pointer
  // with +.
  LogW(warning + std::string(name));
  return Veltrane::AttrValue();
}

}  // namespace

// These names are strings of their own, so renaming a member does not change the name its data
// goes by. Mind that bonusWordRewardsCollectionConfig starts with a small letter, unlike the
// others.
void GameConfig::Describe(Engine::TypeBuilder<GameConfig>& type) {
  type.Base<BaseGameConfig>()
      .Field("GameModeData", &GameConfig::GameModeData)
      .Field("Economy", &GameConfig::Economy)
      .Field("Energies", &GameConfig::Energies)
      .Field("HudConfig", &GameConfig::HudConfig)
      .Field("ShopConfig", &GameConfig::ShopConfig)
      .Field("StackLevelsConfigTabular", &GameConfig::StackLevelsConfigTabular)
      .Field("ThemeCollectionConfigTabular", &GameConfig::ThemeCollectionConfigTabular)
      .Field("TileRewardCollectionConfigTabular", &GameConfig::TileRewardCollectionConfigTabular)
      .Field("bonusWordRewardsCollectionConfig", &GameConfig::bonusWordRewardsCollectionConfig)
      .Field("NewPlayerData", &GameConfig::NewPlayerData)
      .Field("SearchLevelsConfigTabular", &GameConfig::SearchLevelsConfigTabular)
      .Field("StackCrossedLevelsConfigTabular", &GameConfig::StackCrossedLevelsConfigTabular);
}

// The name is looked up as given. A pattern such as "{0}_{1}_theme_feature_enabled" must go
// through GameModeData::Key first.
Attr GameConfig::GetGlobal(std::string_view name) const {
  return FindOrWarn(Globals, name, "Can not get value from Globals: ");
}

Attr GameConfig::GetBannerGlobal(std::string_view name) const {
  return FindOrWarn(BannerGlobals, name, "Cannot get value from Banner Globals: ");
}

Attr GameConfig::GetBoosterGlobal(std::string_view name) const {
  return FindOrWarn(BoosterGlobals, name, "Cannot get value from Booster Globals: ");
}

Attr GameConfig::GetTutorialGlobal(std::string_view name) const {
  return FindOrWarn(TutorialGlobals, name, "Cannot get value from Tutorial Globals: ");
}

// The name needs no theme in it: the parser has already picked the section of the played theme.
Attr GameConfig::GetThemeModification(std::string_view name) const {
  return FindOrWarn(ThemeModifications, name, "Cannot get value from ThemeModifications: ");
}

// Without the entry the maximum is 0, so a caller must not take 0 for "no limit".
int GameConfig::GetMaxLetterBolt() const {
  return GetBoosterGlobal(KeyConstants::BOLT_MAX_LETTERS).ToInt();
}

}  // namespace Zelkin
