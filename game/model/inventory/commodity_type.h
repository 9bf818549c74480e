#pragma once

#include "engine/object/type.h"

namespace Zelkin {

/// The boosts and currencies that a feature may name. Stored by number.
enum class CommodityType { ENERGY = 0, BOOST_HINT = 1, BOOST_BOLT = 2, BOOST_SHUFFLE = 3, COIN = 4, TOTAL = 5 };
inline void Describe(Engine::EnumBuilder<CommodityType>& values) {
  using enum CommodityType;
  values.Values<ENERGY, BOOST_HINT, BOOST_BOLT, BOOST_SHUFFLE, COIN, TOTAL>();
}

}  // namespace Zelkin
