#pragma once

#include "framework/economy/events/shop_events.h"
#include "framework/economy/operations/economy_services.h"
#include "framework/economy/shop/shop_config.h"

namespace Veltrane {

class BuyScreenControl;
class IStackedMessagesService;
class IWaitScreenManager;
class ShopController;
struct NeedEnergyEvent;

/// The flow of a purchase: the popup, the transaction, and telling the player how it went.
class IPurchaseControl {
 public:
  virtual ~IPurchaseControl() = default;
  virtual void ShowInsufficientCurrencyPopup(const CurrencyCost& cost) = 0;
  /// Null when the shop screen goes.
  virtual void SetShopController(ShopController* shopController) = 0;
  /// A reward that has no feedback of its own is announced by a message.
  virtual void ShowRewardFeedback(Engine::Transform* source, std::shared_ptr<IReward> reward) = 0;
  virtual void ShowPurchaseScreen(const ShopItemConfig& item, Engine::Action onPurchaseSuccess,
                                  const UIScreen* customPurchaseScreen = nullptr) = 0;
};

class IEnergyItemProvider {
 public:
  virtual ~IEnergyItemProvider() = default;
  /// What is sold when the player needs energy.
  virtual ShopItemConfig& EnergyShopItem() = 0;
};

/// Also answers ShowShopEvent, ShowMinimumSufficientShopItemEvent and NeedEnergyEvent.
class PurchaseControl final : public Engine::Object, public IPurchaseControl {
 public:
  static void Describe(Engine::TypeBuilder<PurchaseControl>& type);

  // Templates. A popup without one is not shown.
  Engine::Ref<UIScreen> GenericPurchasePopup, EnergyPurchasePopup, InsufficientCurrencyPopup;

  void ShowInsufficientCurrencyPopup(const CurrencyCost& cost) override;
  void SetShopController(ShopController* shopController) override;
  void ShowRewardFeedback(Engine::Transform* source, std::shared_ptr<IReward> reward) override;
  void ShowPurchaseScreen(const ShopItemConfig& item, Engine::Action onPurchaseSuccess,
                          const UIScreen* customPurchaseScreen) override;

 private:
  void RegisterEvents();
  void OnShowShop(const ShowShopEvent& event);
  void OnRequiredShopItem(const ShowMinimumSufficientShopItemEvent& event);
  void OnNeedEnergy(const NeedEnergyEvent& event);
  void TryShowRequiredShopItem();

  Engine::Task<> Buy(Engine::Ref<BuyScreenControl> popup, Engine::Action onSuccess);
  /// Fails unless the item was bought.
  Engine::Task<> Transact(ShopItemConfig item);
  void ReportFailure(const ShopItemConfig& item, std::exception_ptr failure);
  Engine::Task<> DisplayReward(Engine::Ref<Engine::Transform> source, std::shared_ptr<IReward> reward);

  ITransactionHandler* _transactionHandler = nullptr;
  IGameEventDispatcher* _gameEventDispatcher = nullptr;
  IEnergyItemProvider* _energyItemProvider = nullptr;
  IWaitScreenManager* _waitScreenManager = nullptr;
  IStackedMessagesService* _stackedMessages = nullptr;
  IRewardFeedbackDisplayer* _rewardsFeedbackDisplayer = nullptr;

  GameEventListenerList _listeners;
  std::optional<CurrencyValue> _pendingRequiredCurrency;  // waits for a shop screen
  Engine::Ref<ShopController> _shopController;
  std::optional<Engine::CancellationSource> _buyTransactionTokenSource;
  Engine::Vec3 _buyScreenPosition;
};

}  // namespace Veltrane
