#pragma once

#include "engine/frame/task.h"
#include "framework/economy/shop/shop_config.h"
#include "framework/economy/views/currency_views.h"
#include "framework/ui/screens/actions/back_key_handler.h"

namespace Engine {
class Button;
class Image;
class Label;
}  // namespace Engine

namespace Veltrane {

/// The popup that asks before an item is bought. It buys once, and not after it was told to close.
/// Every part but the buy button is optional.
class BuyScreenControl final : public Engine::Component, public IBackKeyHandler {
 public:
  static void Describe(Engine::TypeBuilder<BuyScreenControl>& type);

  Engine::Event<BuyScreenControl&> BuyAction;

  void Setup(const ShopItemConfig& item);
  const ShopItemConfig& ItemConfig() const { return _itemConfig; }
  void Close();
  bool OnBackKey() override {
    Close();
    return true;
  }

 private:
  void OnBuy();

  Engine::Ref<Engine::Label> _titleLabel;
  Engine::Ref<Engine::Button> _buyButton;
  Engine::Ref<Engine::Image> _rewardImage;
  Engine::Ref<EconomyItemViewPlaceholder> _rewardPlaceholder, _costPlaceholder;
  ShopItemConfig _itemConfig;
  bool _hasBought = false, _isClosing = false;
};

/// A price whose colour says whether the player can pay it.
class BuyCurrencyCostView final : public CostCurrencyView {
 public:
  static void Describe(Engine::TypeBuilder<BuyCurrencyCostView>& type);
  void Load(const CurrencyCost& cost) override;

 private:
  Engine::Color _sufficientCurrencyColor, _insufficientCurrencyColor;
};

/// Says which currency is lacking. Its labels are optional.
class InsufficientCurrencyPopupControl final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<InsufficientCurrencyPopupControl>& type);

  const std::optional<CurrencyCost>& Cost() const { return _cost; }
  void SetCost(const CurrencyCost& cost);
  void SetTitle(std::string title);
  void SetDescription(std::string description);

  /// Asks for the currency, and closes.
  void OnConfirm();
  /// By its close button, which the template binds.
  void Close();

 private:
  Engine::Ref<Engine::Label> _titleLabel, _descriptionLabel;
  Engine::Ref<Engine::Button> _closeButton;
  std::optional<CurrencyCost> _cost;
};

/// For a button: opens the insufficient-currency popup when the player could not pay its cost. It never spends.
class BuyControl final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<BuyControl>& type);
  void OnActivate() { (void)Check(); }

 private:
  Engine::Task<> Check();

  std::shared_ptr<CurrencyCost> _cost = std::make_shared<CurrencyCost>();
};

}  // namespace Veltrane
