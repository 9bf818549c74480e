/*
 * Builds reward objects from dictionaries that map a currency to an amount. One method keeps all
 * the entries, the other a single one.
 */
#include "game/model/tables/reward_parser.h"

namespace Zelkin {

std::shared_ptr<Veltrane::CurrencySetReward> RewardParser::ParseCurrencySetReward(const Veltrane::AttrDic& entry) {
  auto reward = std::make_shared<Veltrane::CurrencySetReward>();
  for (const auto& [currency, amount] : entry) reward->Currency.Add(Veltrane::CurrencyValue(currency, amount.ToLong()));
  return reward;
}

std::shared_ptr<Veltrane::CurrencyReward> RewardParser::ParseCurrencyReward(const Veltrane::AttrDic& entry) {
  if (entry.Count() == 0) return std::make_shared<Veltrane::CurrencyReward>();
  // The empty case has returned above, so there is an entry to read. Any further entries are
  // ignored.
  const auto& [currency, amount] = *entry.begin();
  return std::make_shared<Veltrane::CurrencyReward>(Veltrane::CurrencyValue(currency, amount.ToLong()));
}

}  // namespace Zelkin
