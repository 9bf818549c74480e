#pragma once

#include <memory>

#include "framework/data/attr/attr.h"
#include "framework/economy/models/reward.h"

namespace Zelkin {

/// Reads rewards as the configuration writes them: {"gold": 25, "hint": 1}. The ids are not checked.
class RewardParser {
 public:
  static std::shared_ptr<Veltrane::CurrencySetReward> ParseCurrencySetReward(const Veltrane::AttrDic& entry);
  /// Only the first currency counts; an empty entry gives an empty reward.
  static std::shared_ptr<Veltrane::CurrencyReward> ParseCurrencyReward(const Veltrane::AttrDic& entry);
};

}  // namespace Zelkin
