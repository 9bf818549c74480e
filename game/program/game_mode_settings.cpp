/*
 * Lays the settings of one mode over the built-in game configuration. Select stores the mode in
 * the current Loop and applies its settings at once, for the services about to be set up.
 * LoadBuiltInData does so again whenever loading starts, but checks the files first and throws if
 * one cannot be used. Both end in ApplyTo, which changes the loaded configuration in place.
 */
#include "game/program/game_mode_settings.h"

#include <algorithm>

#include "engine/files/resources.h"
#include "engine/frame/loop.h"
#include "framework/economy/shop/shop_config.h"
#include "framework/gamedata/game_data_loader_asset.h"
#include "game/model/words/zk_utils.h"
#include "game/model/wordsearch/wsr_level_model.h"
#include "game/model/wordstack/ws_level_model.h"

namespace Zelkin {

namespace {

// A part of the Loop and not a global, so each Loop has a selection of its own.
struct SelectedMode : Engine::Object {
  GameMode Value = GameMode::CROSSWORD_CROSSED;
};

GameMode Selected() {
  return Engine::Loop::Current().Part<SelectedMode>().Value;
}

/// Those of its file, if it has one. Null when that is broken.
std::shared_ptr<GameModeSettings> LoadSelectedSettings() {
  Engine::Resources& resources = Engine::Resources::Get();
  const std::string path = "settings/modes/" + Engine::ToText(Selected());
  // Default settings mean the theme PALLOMAR, the usual shop and no level tables. HasLevels then
  // refuses them for STACKS, STACKS_CROSSED and SEARCH.
  if (resources.FileOf(path, Engine::Type::Of<GameModeSettings>()).empty()) return std::make_shared<GameModeSettings>();
  return resources.Load<GameModeSettings>(path);
}

// The level tables are not asked for here, since they depend on the mode; HasLevels sees to them.
bool HasAllTables(const GameConfig& config) {
  return config.Economy && config.ShopConfig && config.ThemeCollectionConfigTabular &&
         config.TileRewardCollectionConfigTabular && config.bonusWordRewardsCollectionConfig && config.NewPlayerData;
}

}  // namespace

void GameModeSettings::Describe(Engine::TypeBuilder<GameModeSettings>& type) {
  type.Base<Asset>()
      .Field("Theme", &GameModeSettings::_theme)
      .Field("Shop", &GameModeSettings::_shop)
      .Field("StackLevels", &GameModeSettings::_stackLevels)
      .Field("StackCrossedLevels", &GameModeSettings::_stackCrossedLevels)
      .Field("SearchLevels", &GameModeSettings::_searchLevels);
}

void GameModeSettings::Select(std::string_view modeName) {
  ZKUtils::TryParseEnum(Engine::Loop::Current().Part<SelectedMode>().Value, modeName);
  const auto settings = LoadSelectedSettings();
  const auto config = Engine::Resources::Get().Load<GameConfig>("gamedata/game_config");
  if (settings && config) settings->ApplyTo(*config);  // else loading fails, and offers to retry
}

std::shared_ptr<Veltrane::GameDataLoaderAsset> GameModeSettings::LoadBuiltInData() {
  Engine::Resources& resources = Engine::Resources::Get();
  const auto settings = LoadSelectedSettings();
  const auto data = resources.Load<Veltrane::GameDataLoaderAsset>("gamedata/loader");
  // Null when the loader asset is missing and also when its template is of another class.
  const auto config = data ? std::dynamic_pointer_cast<GameConfig>(data->GameConfigTemplate()) : nullptr;
  // A reference to a broken file reads as null: the game would start without its coins, shop or themes.
  const bool isAnyBroken = std::ranges::any_of(resources.List("gamedata"), [&](const std::string& path) {
    return resources.IsBroken(path, Engine::Type::Of<Engine::Asset>());
  });
  // The message names the file in small letters, as settings/modes/search.json for SEARCH. All
  // checks come before ApplyTo, so a failed load leaves the configuration as it was.
  if (!settings || !settings->HasLevels()) {
    throw std::runtime_error(Engine::Format("settings/modes/{0}.json is missing or broken, or it has no levels",
                                            Engine::ToLower(Engine::ToText(Selected()))));
  }
  // The order matters: a config that is not null proves that data is not null either, so Validate
  // can be called.
  if (!config || !HasAllTables(*config) || !data->Validate() || isAnyBroken) {
    throw std::runtime_error("A file of the built-in game data is missing or broken");
  }
  settings->ApplyTo(*config);
  return data;
}

bool GameModeSettings::HasLevels() const {
  if (Selected() == GameMode::STACKS) return _stackLevels != nullptr;
  if (Selected() == GameMode::STACKS_CROSSED) return _stackCrossedLevels != nullptr;
  if (Selected() == GameMode::SEARCH) return _searchLevels != nullptr;
  return true;  // they come with the configuration document
}

// Level tables are copied even when null, so none of another mode stay behind. The shop is
// replaced only when the mode brings its own.
void GameModeSettings::ApplyTo(GameConfig& config) const {
  config.GameModeData = {Selected(), _theme};
  if (_shop) config.ShopConfig = _shop;
  config.StackLevelsConfigTabular = _stackLevels;
  config.StackCrossedLevelsConfigTabular = _stackCrossedLevels;
  config.SearchLevelsConfigTabular = _searchLevels;
  // Comes last, so that it sees the shop and the tables just put in.
  config.RegisterAllConfigs();
}

}  // namespace Zelkin
