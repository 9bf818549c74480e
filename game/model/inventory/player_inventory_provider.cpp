/*
 * Turns the wishes of features to give, take or price something into operations of the framework's
 * economy services. Balances come from the player's model, while prices and icons come from the
 * configuration, which must be there before they are asked for. Payments of both kinds, plain
 * costs and boosts, meet in Spend, which adds the tracking context and passes the task to
 * LogFailure. Rewards take the same way through AddReward.
 */
#include "game/model/inventory/player_inventory_provider.h"

#include "framework/economy/models/cost.h"
#include "framework/economy/operations/economy_services.h"
#include "framework/util/log/log.h"
#include "framework/util/types/enum_utils.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/config/key_constants.h"
#include "game/model/economy/game_economy_config.h"
#include "game/model/player/game_model.h"

namespace Zelkin {

using Veltrane::EnumUtils;

namespace {
// The spender takes an ICost, so a single amount is wrapped as a set with one currency.
std::shared_ptr<Veltrane::ICost> CostOf(const std::string& currencyId, int amount) {
  return std::make_shared<Veltrane::CurrencySetCost>(Veltrane::CurrencyValue(currencyId, amount).ToSet());
}
}  // namespace

void PlayerInventoryProvider::Describe(Engine::TypeBuilder<PlayerInventoryProvider>& type) {
  type.Required(&PlayerInventoryProvider::_gameDataProxy)
      .Required(&PlayerInventoryProvider::_costSpender)
      .Required(&PlayerInventoryProvider::_rewardGranter)
      .Required(&PlayerInventoryProvider::_inventoryTracker);
}

std::int64_t PlayerInventoryProvider::GetCurrencyAmount(const std::string& currencyId) const {
  const GameModel* model = _gameDataProxy->Model();
  // Without a model the player counts as having nothing, so callers need no check of their own.
  return model ? model->Currency[currencyId] : 0;
}

void PlayerInventoryProvider::AddReward(std::shared_ptr<Veltrane::IReward> reward, TrackType trackType,
                                        const std::string& subcategory) {
  if (!reward) return;
  (void)LogFailure(_rewardGranter->Grant(
      std::move(reward), _inventoryTracker->ContextFor(EnumUtils::GetDescription(trackType), subcategory)));
}

void PlayerInventoryProvider::SpendCost(std::shared_ptr<Veltrane::ICost> cost, TrackType trackType,
                                        const std::string& subcategory) {
  // The description of the track type is the category that gets tracked.
  Spend(std::move(cost), EnumUtils::GetDescription(trackType), subcategory);
}

void PlayerInventoryProvider::SpendCost(const std::string& currencyId, int amount, TrackType trackType,
                                        const std::string& subcategory) {
  SpendCost(CostOf(currencyId, amount), trackType, subcategory);
}

// Takes the category as text, so that PayForBoost can pass a boost's own TrackedAs without a
// TrackType.
void PlayerInventoryProvider::Spend(std::shared_ptr<Veltrane::ICost> cost, const std::string& category,
                                    const std::string& subcategory) {
  (void)LogFailure(_costSpender->Spend(std::move(cost), _inventoryTracker->ContextFor(category, subcategory)));
}

// Takes the task by value, so the coroutine's frame keeps it until it ends. Callers drop the
// returned task, so a failure that was not caught here would reach nobody.
Engine::Task<> PlayerInventoryProvider::LogFailure(Engine::Task<> operation) {
  try {
    co_await operation;
  } catch (const std::exception& failure) {
    LogW("Inventory", failure.what());
  }
}

std::shared_ptr<Engine::Sprite> PlayerInventoryProvider::GetCurrencyIcon(const std::string& currencyId) const {
  const GameCurrencyConfig* currency = _gameDataProxy->Config()->Economy->TryGetCurrencyReward(currencyId);
  return currency ? currency->Icon() : nullptr;
}

std::shared_ptr<Engine::Sprite> PlayerInventoryProvider::GetBigCurrencyIcon(const std::string& currencyId) const {
  const GameCurrencyConfig* currency = _gameDataProxy->Config()->Economy->TryGetCurrencyReward(currencyId);
  return currency ? currency->BigIcon() : nullptr;
}

int PlayerInventoryProvider::GetBoostPrice(CommodityType boostType) const {
  const Boost* boost = FindBoost(boostType);
  return boost ? _gameDataProxy->Config()->GetBoosterGlobal(boost->PriceKey).ToInt() : 0;
}

std::int64_t PlayerInventoryProvider::GetBoostStock(CommodityType boostType) const {
  const Boost* boost = FindBoost(boostType);
  return boost ? GetCurrencyAmount(boost->Currency) : 0;
}

bool PlayerInventoryProvider::CanPayForBoost(CommodityType boostType) const {
  // One in stock is enough whatever the price. Otherwise gold must reach the price: at a price of
  // 100, 100 gold will do and 99 will not.
  return GetBoostStock(boostType) > 0 || GetCurrencyAmount(KeyConstants::GOLD) >= GetBoostPrice(boostType);
}

void PlayerInventoryProvider::PayForBoost(CommodityType boostType, bool fromStock) {
  const Boost* boost = FindBoost(boostType);
  // From stock a boost costs one unit of its own currency, else its price in gold. The caller
  // chooses; nothing here falls back from one to the other.
  const int amount = fromStock ? 1 : GetBoostPrice(boostType);
  // A boost with a price of 0 spends nothing, and so nothing is tracked for it. The check of boost
  // also guards the reads of its fields below.
  if (boost && amount > 0)
    Spend(CostOf(fromStock ? boost->Currency : KeyConstants::GOLD, amount), boost->TrackedAs, "");
}

}  // namespace Zelkin
