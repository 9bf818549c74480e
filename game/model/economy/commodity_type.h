#pragma once

#include "engine/object/type.h"

namespace Zelkin {

/// The boosts and currencies that a feature may name. Stored by number.
enum class CommodityType { ENERGY = 0, BOOST_HINT = 1, BOOST_BOLT = 2, BOOST_SHUFFLE = 3, COIN = 4, TOTAL = 5 };
inline void Describe(Engine::EnumBuilder<CommodityType>& values) {
  using enum CommodityType;
  values.Values<ENERGY, BOOST_HINT, BOOST_BOLT, BOOST_SHUFFLE, COIN, TOTAL>();
}

/// What is known of a boost. A new one is a type above, a row here, and an answer in IGameViewModel::UseBoost of each
/// game that has it.
struct Boost {
  CommodityType Type;
  const char* Currency;  // in which the player has them in stock
  // Keys of the configuration's boosters; GameModeData::Key fills in {0}
  const char* PriceKey;
  const char* EnabledKey;
  const char* UnlockLevelKey;
  const char* TrackedAs;
};
inline constexpr Boost kBoosts[] = {
    {CommodityType::BOOST_HINT, "hint", "boost_hint_price", "boost_hint_{0}_enabled", "boost_hint_{0}_unlock_level",
     "boost_hint"},
    {CommodityType::BOOST_BOLT, "bolt", "boost_bolt_price", "boost_bolt_enabled", "boost_bolt_unlock_level",
     "boost_bolt"},
    {CommodityType::BOOST_SHUFFLE, "shuffle", "boost_shuffle_price", "boost_shuffle_{0}_enabled",
     "boost_shuffle_{0}_unlock_level", "boost_shuffle"},
};
/// Null for what is no boost.
constexpr const Boost* FindBoost(CommodityType type) {
  for (const Boost& boost : kBoosts) {
    if (boost.Type == type) return &boost;
  }
  return nullptr;
}

}  // namespace Zelkin
