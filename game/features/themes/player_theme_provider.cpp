/*
 * Finds backgrounds in the configuration by level or id and keeps the player's choice in the game
 * model. The config provider wraps the rows in an UnlockTrack, which does the searching; the
 * player provider turns levels into lookups and stores just the theme's id.
 */
#include "game/features/themes/player_theme_provider.h"

#include "game/model/config/game_data_proxy.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/game_model.h"

namespace Zelkin {

void ThemeCollectionConfigProvider::Describe(Engine::TypeBuilder<ThemeCollectionConfigProvider>& type) {
  type.Required(&ThemeCollectionConfigProvider::_gameDataProxy);
}

UnlockTrack<ThemeConfig> ThemeCollectionConfigProvider::Track() const {
  const GameConfig* config = _gameDataProxy->Config();
  // An empty track stands for a configuration that is not there, so the lookups give null instead
  // of failing.
  if (!config || !config->ThemeCollectionConfigTabular) return {};
  return {config->ThemeCollectionConfigTabular->ThemeConfigList.Configs()};
}

ThemeProgressModel ThemeCollectionConfigProvider::GetThemeProgress(int level) const {
  // With unlocks at 5, 10 and 20, level 7 gives a progress of 2 out of 5 and those three rows as
  // neighbors.
  return {Track().Progress(level), Track().Around(level)};
}

void PlayerThemeProvider::Describe(Engine::TypeBuilder<PlayerThemeProvider>& type) {
  type.Required(&PlayerThemeProvider::_gameDataProxy)
      .Required(&PlayerThemeProvider::_gameModeManager)
      .Required(&PlayerThemeProvider::_themeCollectionConfigProvider);
}

void PlayerThemeProvider::UpdateTheme() {
  // At matches the exact level: with current level 11, only a theme that unlocks at 10 is
  // equipped. A call that comes a level late misses it.
  const int completed = _gameModeManager->GameMode()->CurrentLevel() - 1;
  if (const auto theme = _themeCollectionConfigProvider->Track().At(completed)) EquipTheme(*theme);
}

void PlayerThemeProvider::EquipTheme(const ThemeConfig& theme) {
  _gameDataProxy->Model()->EquipTheme.ThemeId = theme.Id;
}

std::shared_ptr<ThemeConfig> PlayerThemeProvider::GetCurrentTheme(int level) const {
  // The level is the one being played, so a theme that unlocks at 10 first appears at 11. The
  // equipped id plays no part.
  return _themeCollectionConfigProvider->Track().LastBelow(level);
}

std::shared_ptr<ThemeConfig> PlayerThemeProvider::EquippingThemeConfig() const {
  return _themeCollectionConfigProvider->GetThemeById(_gameDataProxy->Model()->EquipTheme.ThemeId, true);
}

}  // namespace Zelkin
