/*
 * Lists the shop installer and the controls and views used for buying with the engine, in a single
 * call.
 */
#include "engine/scene/class_list.h"
#include "framework/economy/shop/buying/purchase_popups.h"
#include "framework/economy/shop/buying/shop_component_installer.h"

namespace Veltrane {

void RegisterEconomyShopBuyingTypes() {
  Engine::ListClasses<ShopComponentInstaller, BuyScreenControl, BuyCurrencyCostView, InsufficientCurrencyPopupControl,
                      BuyControl>();
}

}  // namespace Veltrane
