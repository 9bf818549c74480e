#pragma once

#include <memory>
#include <string>

#include "framework/economy/models/reward.h"
#include "game/features/prizewheel/weighted_list.h"

namespace Zelkin {

/// One prize of a wheel.
class SpinningWheelEntry {
 public:
  explicit SpinningWheelEntry(const Veltrane::AttrDic& data);

  double Weight = 0;        // in the draw of a spin
  double AppearWeight = 0;  // in the choice of slices; from 1 on it is always on the wheel
  bool Special = false;

  const Veltrane::CurrencyValue& Value() const { return _baseReward; }
  std::shared_ptr<Veltrane::CurrencyReward> Reward() const;
  std::string ToString() const;

 private:
  Veltrane::CurrencyValue _alternativeReward, _baseReward;
};

/// Entries are compared by identity: two slices may hold equal prizes.
using WheelEntry = std::shared_ptr<const SpinningWheelEntry>;
/// The slices of a wheel, in order.
using WheelList = WeightedList<WheelEntry>;

}  // namespace Zelkin
