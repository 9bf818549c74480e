/*
 * Decides on waking which currency counters below this object show: it collects the currencies
 * that the shop's items grant and activates just the counters of those.
 */
#include "game/ui/hud/shop_stock_bar.h"

#include <unordered_set>

#include "framework/core/services/services.h"
#include "framework/economy/hud/counters/hud_currency_view.h"
#include "framework/economy/shop/shop_config.h"

namespace Zelkin {

void ShopStockBar::OnAwake() {
  using namespace Veltrane;
  auto* provider = Services::Get().Resolve<IShopConfigProvider>();
  IShopConfig* shop = provider ? provider->Shop() : nullptr;
  RewardList rewards;
  // Without a provider or a shop the loop has nothing to visit, so all counters end up switched
  // off.
  for (const ShopItemConfig* item : shop ? shop->Items() : std::vector<ShopItemConfig*>()) {
    if (item->Transaction) rewards.push_back(item->Transaction->Reward());
  }
  std::unordered_set<CurrencyReference> sold;
  // Flattened first, so that currencies inside grouped rewards are found too; the set absorbs
  // duplicates.
  for (const auto& reward : RewardUtility::FlattenRewards(rewards)) {
    if (const auto* currency = dynamic_cast<const CurrencyReward*>(reward.get())) sold.insert(currency->Value.Currency);
  }
  // Both outcomes are written, so a counter's earlier state does not matter.
  for (HudCurrencyView* counter : Host().GetComponentsInChildren<HudCurrencyView>(true)) {
    counter->Host().SetActive(sold.contains(counter->Currency()));
  }
}

}  // namespace Zelkin
