/*
 * Names the shop's classes to the engine in a single call.
 */
#include "engine/scene/class_list.h"
#include "framework/economy/shop/purchase_popups.h"
#include "framework/economy/shop/shop_component_installer.h"
#include "framework/economy/shop/shop_config.h"
#include "framework/economy/shop/shop_controller.h"
#include "framework/economy/shop/shop_item_view.h"
#include "framework/economy/shop/shop_lisko.h"
#include "framework/economy/shop/shop_lisko_entry.h"

namespace Veltrane {

// The classes are template arguments, so a class added to the list needs its header included
// above. The nested ItemData is not listed itself; it has its own Describe.
void RegisterEconomyShopTypes() {
  Engine::ListClasses<BuyScreenControl, BuyCurrencyCostView, InsufficientCurrencyPopupControl, BuyControl,
                      ShopComponentInstaller, ShopConfig, ShopController, ShopItemView,
                      ShopScreenCategoryButtonController, ShopLisko, ShopLiskoEntryItemsConfig, ShopLiskoEntry>();
}

}  // namespace Veltrane
