/*
 * Overwrites chosen numbers in a loaded configuration and in the template of a new player, so that
 * tests can rely on them. The constants hold most of the values, and the two SetFixedNumbers
 * functions write them in place. What they do not name keeps its value, except for lists and
 * purses that are replaced as a whole.
 */
#include "tests/support/game/fixed_numbers.h"

#include "framework/data/attr/json_attr_parser.h"
#include "game/features/prizewheel/spinning_wheel_model.h"
#include "game/model/config/bonus_word_rewards_collection_config.h"
#include "game/model/config/game_config.h"
#include "game/model/config/theme_config.h"
#include "game/model/config/tile_config.h"
#include "game/model/economy/commodity_type.h"
#include "game/model/economy/game_economy_config.h"
#include "game/model/player/game_model.h"

namespace Testing {

using namespace Zelkin;

namespace {

// Copied into the configuration's globals name by name.
constexpr const char* kGlobals = R"({
  "bonus_word_unlock_level": 2, "score_per_word": 10, "score_per_complete_level": 50,
  "CROSSWORD_CROSSED_PALLOMAR_combo_feature_enabled": true,
  "CROSSWORD_CROSSED_PALLOMAR_theme_feature_enabled": true, "CROSSWORD_CROSSED_PALLOMAR_tile_feature_enabled": true,
  "CROSSED_PALLOMAR_theme_feature_enabled": true, "CROSSED_PALLOMAR_tile_feature_enabled": true,
  "hints_active": true, "fail_count_before_hint": 4, "hint_activation_timer": 45, "hint_repeat_activation_timer": 90,
  "hint_duration": 4.5, "timed_hint_interval": { "normal": 0 }, "super_hint_max_letter": 3,
  "replay_time_level_gold_cost": 30, "replay_time_level_extra_time": 30 })";

struct BoostNumbers {
  CommodityType Type;
  int Price, UnlockLevel;
};
constexpr BoostNumbers kBoostNumbers[] = {
    {CommodityType::BOOST_HINT, 25, 2}, {CommodityType::BOOST_SHUFFLE, 10, 3}, {CommodityType::BOOST_BOLT, 60, 4}};

/// Lets the rows unlock at these levels, and any others that the content has much later.
template <class Row>
void SetUnlockLevels(Veltrane::ListBaseConfig<Row>& rows, std::initializer_list<int> levels) {
  while (rows.Count() < std::ssize(levels)) rows.Add(Engine::Copy(*rows.Configs().back()));
  // There are now at least as many rows as levels, with copies of the last row filling any gap,
  // which needs a list that is not empty. Surplus rows count up from 1001: five levels and seven
  // rows give the last two 1001 and 1002.
  int later = 1000;
  for (auto level = levels.begin(); const auto& row : rows.Configs()) {
    row->Unlock_level = level != levels.end() ? *level++ : ++later;
  }
}

}  // namespace

void SetFixedNumbers(GameConfig& config) {
  const Veltrane::Attr globals = Veltrane::JsonAttrParser::SimpleParse(kGlobals);
  for (const auto& [name, value] : globals.AsDic()) config.Globals.Set(name, value);
  for (const auto& [type, price, unlockLevel] : kBoostNumbers) {
    const Boost& boost = *FindBoost(type);
    config.BoosterGlobals.Set(boost.PriceKey, price);
    // The unlock level is stored under a key made for the current game mode, while the price has
    // one key for all modes.
    config.BoosterGlobals.Set(config.GameModeData.Key(boost.UnlockLevelKey), unlockLevel);
    // Only a switch that exists is turned on; a missing one is not added.
    if (auto* isEnabled = config.BoosterGlobals.Find(config.GameModeData.Key(boost.EnabledKey))) *isEnabled = true;
  }
  SetUnlockLevels(config.ThemeCollectionConfigTabular->ThemeConfigList, {0, 3, 9, 21, 37});
  SetUnlockLevels(config.TileRewardCollectionConfigTabular->TileRewardCollectionConfigTabular, {0, 5, 14, 28, 47});
  config.Economy->GlobalRewards.at("videoads_pull_reward")->Value.Amount = 25;
  // The wheel's model can be absent, and then there is nothing to set.
  if (config.SpinningWheelModel) {
    config.SpinningWheelModel->PremiumWheelEnabled = true;
    config.SpinningWheelModel->PremiumWheelUnlockLevel = 3;
  }

  // The tiers are replaced, not adjusted, so their number is fixed too: 3 words earn 15 gold and 5
  // words earn 20.
  auto& tiers = config.bonusWordRewardsCollectionConfig->BonusRewardDataTabular;
  tiers.Clear();
  for (const auto& [words, gold] : {std::pair{3, 15}, {5, 20}}) {
    // A new object for each tier, because the list is given a pointer to it.
    const auto tier = std::make_shared<BonusWordRewardData>();
    tier->AmountBonusWords = words;
    tier->Rewards->Currency.Set("gold", gold);
    tiers.Add(tier);
  }
}

// The assignment replaces the whole purse, so currencies that are not listed here are gone.
void SetFixedNumbers(GameModel& newPlayer) {
  newPlayer.Currency = {{"gold", 200},
                        {"hint", 3},
                        {"shuffle", 3},
                        {"bolt", 1},
                        {"spinning_wheel_ticket", 2},
                        {"spinning_wheel_ticket_vip", 1}};
}

}  // namespace Testing
