#include "game/model/inventory/player_inventory_provider.h"

#include "framework/economy/models/cost.h"
#include "framework/economy/operations/economy_services.h"
#include "framework/util/log/log.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/config/key_constants.h"
#include "game/model/inventory/game_economy_config.h"
#include "game/model/player/game_model.h"

namespace Zelkin {

void PlayerInventoryProvider::Describe(Engine::TypeBuilder<PlayerInventoryProvider>& type) {
  type.Required(&PlayerInventoryProvider::_gameDataProxy)
      .Required(&PlayerInventoryProvider::_costSpender)
      .Required(&PlayerInventoryProvider::_rewardGranter)
      .Required(&PlayerInventoryProvider::_inventoryTracker);
}

std::int64_t PlayerInventoryProvider::GetCurrencyAmount(const std::string& currencyId) const {
  const GameModel* model = _gameDataProxy->Model();
  return model ? model->Currency[currencyId] : 0;
}

void PlayerInventoryProvider::AddReward(std::shared_ptr<Veltrane::IReward> reward, TrackType trackType,
                                        const std::string& subcategory) {
  if (!reward) return;
  (void)LogFailure(_rewardGranter->Grant(std::move(reward), _inventoryTracker->ContextFor(trackType, subcategory)));
}

void PlayerInventoryProvider::SpendCost(std::shared_ptr<Veltrane::ICost> cost, TrackType trackType,
                                        const std::string& subcategory) {
  if (!cost) return;
  (void)LogFailure(_costSpender->Spend(std::move(cost), _inventoryTracker->ContextFor(trackType, subcategory)));
}

void PlayerInventoryProvider::SpendCost(const std::string& currencyId, int amount, TrackType trackType,
                                        const std::string& subcategory) {
  const Veltrane::CurrencyValue value(currencyId, amount);
  SpendCost(std::make_shared<Veltrane::CurrencySetCost>(value.ToSet()), trackType, subcategory);
}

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
  const auto price = [this](const char* key) { return _gameDataProxy->Config()->GetBoosterGlobal(key).ToInt(); };
  switch (boostType) {
    case CommodityType::BOOST_HINT:
      return price(KeyConstants::HINT_PRICE);
    case CommodityType::BOOST_BOLT:
      return price(KeyConstants::BOLT_PRICE);
    case CommodityType::BOOST_SHUFFLE:
      return price(KeyConstants::SHUFFLE_PRICE);
    default:
      return 0;
  }
}

std::string PlayerInventoryProvider::BoostCurrency(CommodityType boostType) {
  switch (boostType) {
    case CommodityType::BOOST_HINT:
      return KeyConstants::HINT;
    case CommodityType::BOOST_BOLT:
      return KeyConstants::BOLT;
    case CommodityType::BOOST_SHUFFLE:
      return KeyConstants::SHUFFLE;
    default:
      return "";
  }
}

bool PlayerInventoryProvider::CanPayForBoost(CommodityType boostType) const {
  return GetCurrencyAmount(BoostCurrency(boostType)) > 0 ||
         GetCurrencyAmount(KeyConstants::GOLD) >= GetBoostPrice(boostType);
}

}  // namespace Zelkin
