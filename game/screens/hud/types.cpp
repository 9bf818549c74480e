/*
 * Names the HUD classes to the engine's class list in one call; a class missing from the template
 * arguments is not listed here.
 */
#include "engine/scene/class_list.h"
#include "game/screens/hud/game_hud_controller.h"
#include "game/screens/hud/shop_stock_bar.h"
#include "game/screens/hud/stack_hud_currency_view.h"
#include "game/screens/hud/top_bar_activator.h"
#include "game/screens/hud/top_bar_screen_controller.h"

namespace Zelkin {

void RegisterScreensHudTypes() {
  Engine::ListClasses<TopBarActivator, TopBarScreenController, GameHudController, StackHudCurrencyView, ShopStockBar>();
}

}  // namespace Zelkin
