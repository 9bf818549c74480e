#pragma once

#include "engine/scene/transform.h"
#include "framework/economy/shop/shop_config.h"

namespace Veltrane {

class IPurchaseControl;
class ShopItemView;
class ShopLisko;
class ShopScreenCategoryButtonController;
class UIScreen;

/// The shop screen: fills the list and the bar of categories, and hands a tapped item to the purchase control.
class ShopController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ShopController>& type);

  /// Pushes a shop's template, unless a shop is open. Null is ignored.
  static void Open(const UIScreen* screen, bool skipAnim = false);
  /// A shop is stacked, or its push is queued.
  static bool IsOpen();

  /// Scrolls to the smallest amount of that currency with which the player could pay the value.
  void GoToItemRewardAtLeast(const CurrencyValue& value);
  void GoToItemWithId(const std::string& itemId, Engine::Action onFinished = {});
  /// After a change of the configuration.
  void UpdateItems();
  void SetLiskoDragEnabled(bool enabled);
  /// The reward brings every currency of the target, and with it the player could pay that.
  static bool CouldSpendIf(const CurrencySet& target, const CurrencySet& reward);

 protected:
  void OnStart() override;
  void OnDestroy() override;

 private:
  /// Null, with the reason in the log, when the shop cannot work.
  const IShopConfig* FindShop();
  void Show(const IShopConfig& shop);
  void ShowCategoryButtons(const std::vector<ShopCategory>& categories);
  void OnFocusedCategoryChanged(int previous, int next);
  void OnItemClicked(ShopItemView& view);

  Engine::Ref<ShopScreenCategoryButtonController> _categoryButtonPrefab;
  Engine::Ref<ShopLisko> _lisko;
  Engine::Ref<Engine::Transform> _categoriesButtonsLayout;  // may be null

  Engine::Ref<IPurchaseControl> _purchaseControl;
  std::vector<Engine::Ref<ShopScreenCategoryButtonController>> _categoriesButtons;
};

}  // namespace Veltrane
