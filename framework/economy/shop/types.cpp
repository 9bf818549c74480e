#include "engine/scene/class_list.h"
#include "framework/economy/shop/shop_controller.h"
#include "framework/economy/shop/shop_lisko.h"

namespace Veltrane {

void RegisterEconomyShopTypes() {
  Engine::ListClasses<ShopConfig, ShopController, ShopLisko, ShopLiskoEntry, ShopLiskoEntryItemsConfig, ShopItemView,
                      ShopScreenCategoryButtonController>();
}

}  // namespace Veltrane
