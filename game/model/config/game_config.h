#pragma once

#include <memory>
#include <string_view>

#include "framework/gamedata/config/base_game_config.h"
#include "game/model/config/globals_config_parser.h"
#include "game/model/tables/game_mode_data.h"

namespace Veltrane {
class HudConfig;
class ShopConfig;
}  // namespace Veltrane

namespace Zelkin {

class BonusWordRewardsCollectionConfig;
class GameEconomyConfig;
class GameEnergyConfig;
class LevelModelCollection;
class NewPlayerData;
class NotificationCollectionData;
class SearchLevelsConfigTabular;
class SpinningWheelModel;
class StackCrossedLevelsConfigTabular;
class StackLevelsConfigTabular;
class ThemeCollectionConfigTabular;
class TileRewardCollectionConfig;
class TriviaConfig;
class VanityConfig;
class VideoAdsConfigCollection;

/// All that steers the game. Each load makes a new one, so ask GameDataProxy for it instead of keeping it.
class GameConfig final : public Veltrane::BaseGameConfig {
 public:
  static void Describe(Engine::TypeBuilder<GameConfig>& type);

  // From content/gamedata/game_config.json and the settings of the mode; the backend's tables may replace rows.
  Zelkin::GameModeData GameModeData;
  std::shared_ptr<GameEconomyConfig> Economy;
  std::shared_ptr<GameEnergyConfig> Energies;
  std::shared_ptr<Veltrane::HudConfig> HudConfig;
  std::shared_ptr<Veltrane::ShopConfig> ShopConfig;
  std::shared_ptr<Zelkin::StackLevelsConfigTabular> StackLevelsConfigTabular;
  std::shared_ptr<Zelkin::ThemeCollectionConfigTabular> ThemeCollectionConfigTabular;
  std::shared_ptr<TileRewardCollectionConfig> TileRewardCollectionConfigTabular;
  std::shared_ptr<BonusWordRewardsCollectionConfig> bonusWordRewardsCollectionConfig;
  std::shared_ptr<Zelkin::NewPlayerData> NewPlayerData;
  std::shared_ptr<Zelkin::SearchLevelsConfigTabular> SearchLevelsConfigTabular;
  std::shared_ptr<Zelkin::StackCrossedLevelsConfigTabular> StackCrossedLevelsConfigTabular;

  // From the configuration document; empty or null until it is parsed.
  GlobalsMap Globals, BannerGlobals, TutorialGlobals, BoosterGlobals, ThemeModifications;
  std::shared_ptr<Zelkin::VideoAdsConfigCollection> VideoAdsConfigCollection;
  std::shared_ptr<Zelkin::NotificationCollectionData> NotificationCollectionData;
  std::shared_ptr<Zelkin::VanityConfig> VanityConfig;

  // From the document too, but each only in the mode that plays it.
  std::shared_ptr<Zelkin::LevelModelCollection> LevelModelCollection;  // of a mode that is played on the board screen
  std::shared_ptr<Zelkin::SpinningWheelModel> SpinningWheelModel;
  std::shared_ptr<Zelkin::TriviaConfig> TriviaConfig;

  /// A missing name logs a warning and reads as an empty value: 0, false or "".
  Veltrane::Attr GetGlobal(std::string_view name) const;
  Veltrane::Attr GetBannerGlobal(std::string_view name) const;
  Veltrane::Attr GetBoosterGlobal(std::string_view name) const;
  Veltrane::Attr GetTutorialGlobal(std::string_view name) const;
  Veltrane::Attr GetThemeModification(std::string_view name) const;
  int GetMaxLetterBolt() const;
};

}  // namespace Zelkin
