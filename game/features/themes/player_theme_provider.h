#pragma once

#include "game/features/themes/unlock_track.h"
#include "game/model/config/theme_config.h"

namespace Zelkin {

class GameDataProxy;
class GameModeManager;

struct ThemeProgressModel : UnlockProgress {
  UnlockTrack<ThemeConfig>::Neighbors ThemeConfigs;  // the last one unlocked, the next and the one after it
};

/// The backgrounds of the configuration.
class ThemeCollectionConfigProvider final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<ThemeCollectionConfigProvider>& type);

  /// Valid until the configuration is loaded again.
  UnlockTrack<ThemeConfig> Track() const;
  /// `level` is the number of completed levels.
  ThemeProgressModel GetThemeProgress(int level) const;
  /// The default is the first row.
  std::shared_ptr<ThemeConfig> GetThemeById(std::string_view id, bool returnDefaultIfNull) const {
    return Track().Find(id, returnDefaultIfNull);
  }

 private:
  GameDataProxy* _gameDataProxy = nullptr;
};

/// The player's background.
class PlayerThemeProvider final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<PlayerThemeProvider>& type);

  /// After a level up: equips the theme that the completed level unlocks, if any.
  void UpdateTheme();
  void EquipTheme(const ThemeConfig& theme);
  /// The background while `level` is played: the last one unlocked, also past the end of the table.
  std::shared_ptr<ThemeConfig> GetCurrentTheme(int level) const;
  std::shared_ptr<ThemeConfig> EquippingThemeConfig() const;

 private:
  GameDataProxy* _gameDataProxy = nullptr;
  GameModeManager* _gameModeManager = nullptr;
  ThemeCollectionConfigProvider* _themeCollectionConfigProvider = nullptr;
};

}  // namespace Zelkin
