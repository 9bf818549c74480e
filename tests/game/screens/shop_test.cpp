#include "engine/files/resources.h"
#include "engine/scene/template.h"
#include "engine/ui/graphics/label.h"
#include "framework/core/services/services.h"
#include "framework/economy/hud/counters/hud_currency_view.h"
#include "framework/economy/shop/shop_controller.h"
#include "framework/economy/shop/shop_lisko.h"
#include "game/model/config/game_config.h"
#include "game/model/config/game_data_proxy.h"
#include "game/screens/hud/top_bar_screen_controller.h"
#include "tests/support/framework/screen_test.h"
#include "tests/support/game/game_test.h"

namespace Zelkin {
namespace {

using namespace Veltrane;
using Engine::Format;

class ShopTest : public Testing::GameTest {
 protected:
  static constexpr const char* kCoins = "top_bar/Column/Bar/Coins";

  void Begin() {
    Load();
    Screens().PushAndShow(UIScreen::Load("screens/top_bar"));
    Settle();
  }
  Engine::SceneObject* TryFind(const std::string& path) override { return Testing::FindInScenes(path); }
  static IUIScreenManager& Screens() { return *UIScreenManagerHandler::ResolveUIScreenManager(); }
  static CurrencySet& Wallet() { return *FindPlayerCurrency(); }
  static GameConfig& Config() { return *Services::Get().Resolve<GameDataProxy>()->Config(); }
  void Settle() {
    Testing::SettleScreens([this] { Frames(); });
  }
  std::string Text(const std::string& path) { return Find<Engine::Label>(path).Text(); }
  void TapAndSettle(const std::string& path) {
    Tap(path);
    Settle();
  }
  Engine::Vec2 PlaceOf(const std::string& id) {
    for (ShopItemView* item : Find("List").GetComponentsInChildren<ShopItemView>()) {
      if (item->ItemConfig().Id == id) return Middle(item->Host());
    }
    throw std::invalid_argument(id + " is not in view");
  }
  void TapCategory(std::size_t index) {
    Tap(Middle(Find("Categories").Transform().Child(index).Host()));
    Pass(0.5);
  }
};

TEST_F(ShopTest, DISABLED_Pictures) {
  Options.Mode = "STACKS";
  Begin();
  TapAndSettle(kCoins);
  KeepAtAllSizes("shop");
  Tap(PlaceOf("hints_small"));
  Settle();
  KeepAtAllSizes("shop_buy");
  Tap("buy_popup/Panel/Buy");
  Pass(0.5);
  KeepPicture("shop_flight");
  Pass(1.5);
  Tap(PlaceOf("hints_large"));
  Settle();
  TapAndSettle("buy_popup/Panel/Buy");
  KeepAtAllSizes("shop_insufficient");
  TapAndSettle("insufficient_currency_popup/Panel/Confirm");
  TapCategory(2);
  Find<ShopLisko>("List").SetScrollPosition(1);
  Wallet().Set("gold", 1234567);
  Pass(2);
  KeepAtAllSizes("shop_packs");
  Tap(PlaceOf("pack_grand"));
  Settle();
  TapAndSettle("buy_popup/Panel/Buy");
  Pass(0.4);
  KeepAtAllSizes("shop_card");
  Pass(4);
  KeepAtAllSizes("shop_received");
}

}  // namespace
}  // namespace Zelkin
