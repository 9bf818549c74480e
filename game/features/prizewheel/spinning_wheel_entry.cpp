/*
 * Builds one prize from its config entry, and gives it out as a reward to grant or as a line of
 * text.
 */
#include "game/features/prizewheel/spinning_wheel_entry.h"

#include "game/model/tables/reward_parser.h"

namespace Zelkin {

// The value is read straight off each parse result, so ParseCurrencyReward has to yield an object
// for both reward and alternative_reward.
SpinningWheelEntry::SpinningWheelEntry(const Veltrane::AttrDic& data)
    : Weight(data["weight"].ToDouble()),
      AppearWeight(data["appear_weight"].ToDouble()),
      Special(data["special"].ToBool()),
      _alternativeReward(RewardParser::ParseCurrencyReward(data["alternative_reward"].AsDic())->Value),
      _baseReward(RewardParser::ParseCurrencyReward(data["reward"].AsDic())->Value) {}

std::shared_ptr<Veltrane::CurrencyReward> SpinningWheelEntry::Reward() const {
  // A new object at each call, so no two grants share one.
  return std::make_shared<Veltrane::CurrencyReward>(_baseReward);
}

std::string SpinningWheelEntry::ToString() const {
  return Engine::Format("reward {0} == alternative_reward {1} == appear_weight {2} == special {3} == weight {4}",
                        _baseReward.ToString(), _alternativeReward.ToString(), AppearWeight, Special, Weight);
}

}  // namespace Zelkin
