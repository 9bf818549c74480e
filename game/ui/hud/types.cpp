/*
 * Hands this folder's five component classes to the engine's class list; a new HUD component needs
 * its place in this call as well.
 */
#include "engine/scene/class_list.h"
#include "game/ui/hud/game_hud_controller.h"
#include "game/ui/hud/shop_stock_bar.h"
#include "game/ui/hud/stack_hud_currency_view.h"
#include "game/ui/hud/top_bar_activator.h"
#include "game/ui/hud/top_bar_screen_controller.h"

namespace Zelkin {

void RegisterUiHudTypes() {
  Engine::ListClasses<TopBarActivator, TopBarScreenController, GameHudController, StackHudCurrencyView, ShopStockBar>();
}

}  // namespace Zelkin
