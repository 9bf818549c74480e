/*
 * Keeps the top bar beside the screen it accompanies, and decides when its coin counter follows
 * the wallet. When a screen is removed, or the bar's own show and hide operations run, the stack
 * is searched for the screen to follow, and its activator's wishes are passed to the HUD
 * controller. Separately, _isHeldBack remembers that the counter was unsubscribed, so that the
 * creation of a shop or the removal of a level end can make it catch up.
 */
#include "game/ui/hud/top_bar_screen_controller.h"

#include "framework/core/services/services.h"
#include "framework/economy/shop/shop_controller.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "framework/util/log/log.h"
#include "game/model/config/game_config.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/config/key_constants.h"
#include "game/ui/hud/game_hud_controller.h"
#include "game/ui/hud/top_bar_activator.h"

namespace Zelkin {

using Veltrane::UIScreen;
using Veltrane::UIScreenManagerHandler;

void TopBarScreenController::Describe(Engine::TypeBuilder<TopBarScreenController>& type) {
  type.Base<Engine::Component>()
      .Field("hudController", &TopBarScreenController::_hudController)
      .Operation("OnScreenShow", &TopBarScreenController::OnScreenShow)
      .Operation("OnScreenHidden", &TopBarScreenController::OnScreenHidden);
}

TopBarScreenController* TopBarScreenController::Find() {
  return Veltrane::UIScreenManagerExtension::FindStacked<TopBarScreenController>();
}

void TopBarScreenController::OnStart() {
  Veltrane::IUIScreenManager* manager = UIScreenManagerHandler::ResolveUIScreenManager();
  manager->CreatedScreen += Engine::Method<&TopBarScreenController::OnScreenCreated>(this);
  manager->RemovedScreen += Engine::Method<&TopBarScreenController::OnScreenRemoved>(this);
  // Screens stacked before the two subscriptions above were not heard of, so the order is set once
  // by hand.
  UpdateTopBarScreenOrder();
}

void TopBarScreenController::UpdateTopBarScreenOrder() {
  // The stack lists the top screen first, so the first match is the uppermost enabled screen with
  // an activator. If there is none, the bar keeps its place and buttons, and only the level is
  // refreshed.
  for (const UIScreen* screen : UIScreenManagerHandler::ResolveUIScreenManager()->ScreenStack()) {
    const auto* activator = screen->Host().GetComponent<TopBarActivator>();
    if (!activator || !screen->IsActiveAndEnabled()) continue;
    Apply(*activator);
    break;
  }
  _hudController->UpdateLevel();
}

void TopBarScreenController::Apply(const TopBarActivator& activator) {
  // Moving the bar to the end first keeps it from shifting the index read next. With the bar at 1
  // and the screen at 3, the screen drops to 2; the bar then goes to 3, in front of it, or to 2,
  // behind it, when Active is false. This counts on both having the same parent.
  Transform().SetAsLastSibling();  // out of the count
  Transform().SetSiblingIndex(activator.Transform().SiblingIndex() + (activator.Active ? 1 : 0));
  Host().Need<UIScreen>().SetInteractionsEnabled(!activator.IsLeaving);

  const GameConfig* config = Veltrane::Services::Get().Resolve<GameDataProxy>()->Config();
  // A missing configuration counts as off, so the setting and shop buttons are then hidden.
  const auto isEnabled = [config](const char* global) { return config && config->GetGlobal(global).ToBool(); };
  const bool isShop = activator.Host().GetComponent<Veltrane::ShopController>() != nullptr;
  // The setting button follows the configuration alone and the back button the screen alone; the
  // shop button needs the configuration and a screen that is not the shop itself.
  _hudController->UpdateButtonVisibility(isEnabled(KeyConstants::SETTING_BUTTON_ENABLE), activator.ShowButtonBack,
                                         isEnabled(KeyConstants::STORE_BUTTON_ENABLE) && !isShop, !activator.HideTitle);
  _hudController->BlockBackButton(activator.BlocksButtonBack);
}

void TopBarScreenController::OnScreenCreated(UIScreen& screen) {
  if (screen.Host().GetComponent<Veltrane::ShopController>()) CatchUp();
}

void TopBarScreenController::OnScreenRemoved(UIScreen& screen) {
  const auto* activator = screen.Host().GetComponent<TopBarActivator>();
  if (activator && activator->IsLevelEnd) CatchUp();
  UpdateTopBarScreenOrder();
}

void TopBarScreenController::CatchUp() {
  // Without a hold the counter already follows the wallet. With one, subscribing clears the flag,
  // so a second call returns here.
  if (!_isHeldBack) return;
  SubscribleGoldChangeUI();
  UpdateLatestCurrency();
}

Engine::SceneObject* TopBarScreenController::GetShopCurrencyIcon() const {
  return _hudController->ShopCurrencyIcon();
}

Engine::SceneObject* TopBarScreenController::GetShopCurrencyVFX() const {
  return _hudController->ClaimCurrencyVFX();
}

void TopBarScreenController::UnsubscribleGoldChangeUI() {
  LogD("UnsubscribleGoldChangeUI");
  // Leaves before the flag is set, so IsHeldBack does not report a hold that was not made.
  if (Veltrane::ShopController::IsOpen()) return;  // there it shows what can be spent
  _isHeldBack = true;
  _hudController->UnsubscribleGoldChangeUI();
}

void TopBarScreenController::SubscribleGoldChangeUI() {
  LogD("SubscribleGoldChangeUI");
  _isHeldBack = false;
  _hudController->SubscribleGoldChangeUI();
}

void TopBarScreenController::UpdateLatestCurrency() {
  LogD("UpdateLatestCurrency");
  _hudController->UpdateLatestCurrency();
}

}  // namespace Zelkin
