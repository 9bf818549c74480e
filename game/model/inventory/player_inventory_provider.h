#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/frame/task.h"
#include "game/model/economy/commodity_type.h"
#include "game/model/inventory/player_inventory_tracker.h"

namespace Engine {
class Sprite;
}
namespace Veltrane {
class ICost;
class ICostSpender;
class IReward;
class IRewardGranter;
}  // namespace Veltrane

namespace Zelkin {

/// How features give and take coins and boosts.
///
///   _inventory->SpendCost(KeyConstants::GOLD, 20, TrackType::SpinningWheel);
///
/// Currencies have changed when the call returns. What succeeds is tracked; what fails changes nothing and is logged.
class PlayerInventoryProvider final : public Engine::Object {
 public:
  using TrackType = PlayerInventoryTracker::TrackType;
  static void Describe(Engine::TypeBuilder<PlayerInventoryProvider>& type);

  std::int64_t GetCurrencyAmount(const std::string& currencyId) const;
  void AddReward(std::shared_ptr<Veltrane::IReward> reward, TrackType trackType, const std::string& subcategory = "");
  void SpendCost(std::shared_ptr<Veltrane::ICost> cost, TrackType trackType, const std::string& subcategory = "");
  void SpendCost(const std::string& currencyId, int amount, TrackType trackType, const std::string& subcategory = "");

  /// Null for an unknown currency.
  std::shared_ptr<Engine::Sprite> GetCurrencyIcon(const std::string& currencyId) const;
  std::shared_ptr<Engine::Sprite> GetBigCurrencyIcon(const std::string& currencyId) const;
  /// In gold; 0 for what is no boost.
  int GetBoostPrice(CommodityType boostType) const;
  std::int64_t GetBoostStock(CommodityType boostType) const;
  /// With one in stock, or with gold.
  bool CanPayForBoost(CommodityType boostType) const;
  void PayForBoost(CommodityType boostType, bool fromStock);

 private:
  void Spend(std::shared_ptr<Veltrane::ICost> cost, const std::string& category, const std::string& subcategory);
  static Engine::Task<> LogFailure(Engine::Task<> operation);

  GameDataProxy* _gameDataProxy = nullptr;
  Veltrane::ICostSpender* _costSpender = nullptr;
  Veltrane::IRewardGranter* _rewardGranter = nullptr;
  PlayerInventoryTracker* _inventoryTracker = nullptr;
};

}  // namespace Zelkin
