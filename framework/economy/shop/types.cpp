#include "engine/scene/class_list.h"
#include "framework/economy/shop/shop_config.h"

namespace Veltrane {

void RegisterEconomyShopTypes() {
  Engine::ListClasses<ShopConfig>();
}

}  // namespace Veltrane
