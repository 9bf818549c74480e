#pragma once

#include <cstdint>

#include "framework/economy/currency/currency_set.h"
#include "framework/economy/energy/energy_set.h"
#include "framework/gamedata/base_game_model.h"
#include "framework/tutorial/tutorial_manager_model.h"
#include "game/model/player/bonus_word_model.h"
#include "game/model/player/equipment_models.h"
#include "game/model/player/notification_model.h"
#include "game/model/player/player_model_dictionary.h"
#include "game/model/player/player_video_ads_data.h"
#include "game/model/player/spinning_wheel_player_model.h"

namespace Zelkin {

class PlayerCrossWordModel;
class PlayerCrosswordCrossedModel;
class PlayerUncrossModel;
class PlayerWordSearchModel;
class PlayerWordStackCrossedModel;
class PlayerWordStackModel;
class TriviaPlayerModel;

using WordStackPlayerModelDictionary = PlayerModelDictionary<PlayerWordStackModel>;
using CrossWordPlayerModelDictionary = PlayerModelDictionary<PlayerCrossWordModel>;
using WordSearchPlayerModelDictionary = PlayerModelDictionary<PlayerWordSearchModel>;
using UncrossPlayerModelDictionary = PlayerModelDictionary<PlayerUncrossModel>;
using TriviaPlayerModelDictionary = PlayerModelDictionary<TriviaPlayerModel>;
using CrosswordCrossedPlayerModelDictionary = PlayerModelDictionary<PlayerCrosswordCrossedModel>;
using WordStackCrossedPlayerModelDictionary = PlayerModelDictionary<PlayerWordStackCrossedModel>;

struct PlayerStatistics {
  static void Describe(Engine::TypeBuilder<PlayerStatistics>& type);
  void Repair();
  std::int64_t VideoAdsPlayed = 0;  // interstitials asked for, shown or not
};

/// All that the game remembers of the player. A new one starts as content/gamedata/game_model.json. Each load makes
/// a new object, so ask GameDataProxy for it instead of keeping it. The names of the fields are those of saved games.
class GameModel final : public Veltrane::BaseGameModel {
 public:
  static void Describe(Engine::TypeBuilder<GameModel>& type);

  Veltrane::CurrencySet Currency;
  Veltrane::EnergySet Energy;
  Zelkin::BonusWordModel BonusWordModel;
  PlayerThemeModel EquipTheme;
  PlayerTileRewardModel EquipTile;
  Zelkin::PlayerStatistics PlayerStatistics;
  Zelkin::PlayerVideoAdsData PlayerVideoAdsData;
  Zelkin::NotificationModel NotificationModel;
  Veltrane::TutorialManagerModel PlayerTutorialModel;
  SpinningWheelPlayerModel SpinningWheelData;
  bool HasStartingCurrencies = false;  // NewPlayerData was given

  // The layout of older saves; only read to carry their progress over.
  WordStackPlayerModelDictionary WordStackModels;
  CrossWordPlayerModelDictionary CrossWordModels;
  WordSearchPlayerModelDictionary WordSearchModels;
  UncrossPlayerModelDictionary UncrossWordModels;
  TriviaPlayerModelDictionary TriviaModel;
  CrosswordCrossedPlayerModelDictionary CrossWordCrossedModels;
  CrosswordCrossedPlayerModelDictionary CrossWordUnCrossedModels;
  WordStackCrossedPlayerModelDictionary WordStackCrossedModels;

  // Progress per mode; GameModeManager hands out the entries of the played theme.
  WordStackPlayerModelDictionary EnjinWordStackModels;
  CrossWordPlayerModelDictionary EnjinCrossWordModels;
  WordSearchPlayerModelDictionary EnjinWordSearchModels;
  UncrossPlayerModelDictionary EnjinUncrossWordModels;
  TriviaPlayerModelDictionary EnjinTriviaModel;
  CrosswordCrossedPlayerModelDictionary EnjinCrossWordCrossedModels;
  WordStackCrossedPlayerModelDictionary EnjinWordStackCrossedModels;
  CrosswordCrossedPlayerModelDictionary EnjinCrossWordUnCrossedModels;  // QUARRICK
  CrosswordCrossedPlayerModelDictionary VessenThemeWheelModels;
  CrosswordCrossedPlayerModelDictionary VessenThemeHintWheelModels;

  /// Carries the older layout over, and then compares levels and words.
  bool IsBetterThan(const BaseGameModel& other) override;

 private:
  PlayerProgress Progress() const;
};

}  // namespace Zelkin
