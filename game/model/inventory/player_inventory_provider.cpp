#include "game/model/inventory/player_inventory_provider.h"

#include "framework/economy/models/cost.h"
#include "framework/economy/models/operation_context.h"
#include "framework/economy/operations/economy_services.h"
#include "framework/util/log/log.h"
#include "framework/util/types/enum_utils.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/config/key_constants.h"
#include "game/model/inventory/game_economy_config.h"
#include "game/model/player/game_model.h"

namespace Zelkin {

namespace {

auto ContextFor(PlayerInventoryTracker::TrackType source) {
  return std::make_shared<Veltrane::OperationContext>(Veltrane::EnumUtils::GetDescription(source));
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
  return model ? model->Currency[currencyId] : 0;
}

void PlayerInventoryProvider::AddReward(std::shared_ptr<Veltrane::IReward> reward, TrackType trackType,
                                        std::string subcategory) {
  if (!reward) return;
  const auto track = [=, this] { _inventoryTracker->TrackReward(reward.get(), trackType, subcategory); };
  (void)TrackOnSuccess(_rewardGranter->Grant(reward, ContextFor(trackType)), track);
}

void PlayerInventoryProvider::SpendCost(std::shared_ptr<Veltrane::ICost> cost, TrackType trackType,
                                        std::string subcategory) {
  if (!cost) return;
  const auto track = [=, this] { _inventoryTracker->TrackCost(cost.get(), trackType, subcategory); };
  (void)TrackOnSuccess(_costSpender->Spend(cost, ContextFor(trackType)), track);
}

void PlayerInventoryProvider::SpendCost(const std::string& currencyId, int amount, TrackType trackType,
                                        std::string subcategory) {
  const Veltrane::CurrencyValue value(currencyId, amount);
  SpendCost(std::make_shared<Veltrane::CurrencySetCost>(value.ToSet()), trackType, std::move(subcategory));
}

Engine::Task<> PlayerInventoryProvider::TrackOnSuccess(Engine::Task<> operation, Engine::Action track) {
  try {
    co_await operation;
    track();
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

}  // namespace Zelkin
