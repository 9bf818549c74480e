/*
 * Holds ids and configuration keys as compile-time text. The names that belong to the hint,
 * shuffle and bolt boosts are taken from the entries that FindBoost returns, so they are spelled
 * in one place and cannot drift apart; the others are written out here.
 */
#pragma once

#include "game/model/economy/commodity_type.h"

namespace Zelkin {

/// Ids and configuration keys that have a name in code. GameModeData::Key fills in {0} and {1}.
struct KeyConstants {
  // Currencies
  static constexpr const char* GOLD = "gold";
  // This is evaluated by the compiler, where following a null pointer is an error. A boost that
  // FindBoost does not find therefore stops the build and not the running game.
  static constexpr const char* HINT = FindBoost(CommodityType::BOOST_HINT)->Currency;
  static constexpr const char* SHUFFLE = FindBoost(CommodityType::BOOST_SHUFFLE)->Currency;
  static constexpr const char* BOLT = FindBoost(CommodityType::BOOST_BOLT)->Currency;

  // Booster globals
  static constexpr const char* HINT_PRICE = FindBoost(CommodityType::BOOST_HINT)->PriceKey;
  // Only the name of the constant says GAMEPLAY: it reads the same EnabledKey field as
  // SHUFFLE_ENABLE and BOLT_ENABLE.
  static constexpr const char* HINT_GAMEPLAY_ENABLE = FindBoost(CommodityType::BOOST_HINT)->EnabledKey;
  static constexpr const char* HINT_GAMEPLAY_UNLOCK_LVL = FindBoost(CommodityType::BOOST_HINT)->UnlockLevelKey;
  static constexpr const char* SHUFFLE_PRICE = FindBoost(CommodityType::BOOST_SHUFFLE)->PriceKey;
  static constexpr const char* SHUFFLE_ENABLE = FindBoost(CommodityType::BOOST_SHUFFLE)->EnabledKey;
  static constexpr const char* SHUFFLE_UNLOCK_LVL = FindBoost(CommodityType::BOOST_SHUFFLE)->UnlockLevelKey;
  static constexpr const char* BOLT_PRICE = FindBoost(CommodityType::BOOST_BOLT)->PriceKey;
  static constexpr const char* BOLT_ENABLE = FindBoost(CommodityType::BOOST_BOLT)->EnabledKey;
  static constexpr const char* BOLT_UNLOCK_LVL = FindBoost(CommodityType::BOOST_BOLT)->UnlockLevelKey;
  // GameConfig::GetMaxLetterBolt looks this up among the booster globals, not among the general
  // ones.
  static constexpr const char* BOLT_MAX_LETTERS = "boost_bolt_max_letters";
  static constexpr const char* WATCH_ADS_BUTTON_ENABLE = "watch_ads_button_enable";

  // Globals
  static constexpr const char* SETTING_BUTTON_ENABLE = "setting_button_enabled";
  static constexpr const char* STORE_BUTTON_ENABLE = "store_button_enabled";
  static constexpr const char* BONUS_WORD_UNLOCK_LEVEL = "bonus_word_unlock_level";
  static constexpr const char* HOMESCREEN_ENABLE = "home_screen_enabled";
  // The mode and the theme are both part of the key, so each pair has a switch of its own.
  // Unlocks::IsEnabled fills in the pattern; a plain GetGlobal would search for the braces
  // literally.
  static constexpr const char* THEME_FEATURE_ENABLE = "{0}_{1}_theme_feature_enabled";
  static constexpr const char* COMBO_FEATURE_ENABLE = "{0}_{1}_combo_feature_enabled";
  static constexpr const char* TILE_FEATURE_ENABLE = "{0}_{1}_tile_feature_enabled";
  static constexpr const char* SCORE_PER_WORD = "score_per_word";
  static constexpr const char* SCORE_PER_COMPLETE_LEVEL = "score_per_complete_level";
};

}  // namespace Zelkin
