/*
 * Fills and switches the widgets of the top bar: the level label, the coin counter, and the
 * setting, back and shop buttons. On waking it subscribes to the event that asks for a currency
 * and answers it by opening the shop; on start it schedules the feedback for pending rewards and
 * writes the level. After that it decides little by itself: callers tell it which buttons to show
 * and when the coin counter follows the wallet, and clicks on the back button are passed on to
 * BackButtonManager.
 */
#include "game/ui/hud/game_hud_controller.h"

#include <algorithm>

#include "engine/ui/canvas/canvas.h"
#include "framework/core/services/services.h"
#include "framework/economy/events/shop_events.h"
#include "framework/economy/hud/hud_element.h"
#include "framework/economy/rewards/pending_rewards_manager.h"
#include "framework/economy/shop/shop_controller.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/ui/hud/stack_hud_currency_view.h"
#include "game/ui/hud/top_bar_activator.h"
#include "game/ui/navigation/back_button_manager.h"

namespace Zelkin {

using Veltrane::Services;

namespace {

// True while a stacked screen whose activator is marked IsLevelEnd has an active host. A screen
// may carry no activator, so that is tested first; a level end that is stacked but inactive does
// not count.
bool IsLevelEndShowing() {
  const auto* manager = Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
  return std::ranges::any_of(manager->ScreenStack(), [](const Veltrane::UIScreen* screen) {
    const auto* activator = screen->Host().GetComponent<TopBarActivator>();
    return activator && activator->IsLevelEnd && screen->Host().IsActive();
  });
}

}  // namespace

void GameHudController::Describe(Engine::TypeBuilder<GameHudController>& type) {
  type.Base<Engine::Component>()
      .Field("container", &GameHudController::_container)
      .Field("softCurrencyView", &GameHudController::_softCurrencyView)
      .Field("coinHudCurrencyView", &GameHudController::_coinHudCurrencyView)
      .Field("levelLabel", &GameHudController::_levelLabel)
      .Field("title", &GameHudController::_title)
      .Field("pendingFeedbackFromTransform", &GameHudController::_pendingFeedbackFromTransform)
      .Field("delayBeforeFeedback", &GameHudController::_delayBeforeFeedback)
      .Field("settingButton", &GameHudController::_settingButton)
      .Field("backButton", &GameHudController::_backButton)
      .Field("shopButton", &GameHudController::_shopButton)
      .Field("shopCurrencyIcon", &GameHudController::_shopCurrencyIcon)
      .Field("claimCurrencyVFX", &GameHudController::_claimCurrencyVFX)
      .Required(&GameHudController::_gameEventDispatcher)
      .Operation("OnClickBackButton", &GameHudController::OnClickBackButton);
}

void GameHudController::OpenShop() {
  Veltrane::ShopController::Open(Veltrane::UIScreen::Load("Screens/Shop/ShopScreen"), true);
}

void GameHudController::OnAwake() {
  // The assignment replaces whatever the list held, so Register has to come after it.
  _listeners = Veltrane::GameEventListenerList(_gameEventDispatcher.Get());
  _listeners.Register<Veltrane::ShowRequiredCurrencyEvent>(
      Engine::Method<&GameHudController::OnRequiredCurrency>(this));
}

void GameHudController::OnStart() {
  // Runs as a coroutine, so the level label need not wait for the delay.
  StartCoroutine(
      Veltrane::ConsumePendingRewardsAfter(_delayBeforeFeedback, _pendingFeedbackFromTransform, &Transform()));
  UpdateLevel();
}

void GameHudController::UpdateLevel() {
  IGameMode* mode = Services::Get().Resolve<GameModeManager>()->GameMode();
  // Without a mode the label keeps the text it has.
  if (!mode) return;
  const bool isFinished = IsLevelEndShowing();
  // The level end goes first: when the last level has just been finished there may be no next one,
  // yet the label must still name the one that was played.
  if (mode->NoMoreLevels() && !isFinished) return _levelLabel->SetTextKey("coming_soon");
  // While the level end shows, CurrentLevel has already moved on, so one is taken off. With
  // CurrentLevel at 8 the label reads 7 during the level end, and 8 at the next update after it
  // has gone.
  const int level = mode->CurrentLevel() - (isFinished ? 1 : 0);
  _levelLabel->SetLocalizedTextKey(Veltrane::LocalizeTextKey("hud_level").AddParamText(Engine::ToText(level)));
}

void GameHudController::UpdateButtonVisibility(bool showSettingButton, bool showBackButton, bool showShopButton,
                                               bool showText) {
  _settingButton->SetActive(showSettingButton);
  _backButton->SetActive(showBackButton);
  _shopButton->SetActive(showShopButton);
  _title->SetActive(showText);
}

void GameHudController::BlockBackButton(bool isBlocked) {
  // The button stays active, so its slot in the layout is kept; it only turns transparent and lets
  // raycasts through. This is independent of the SetActive in UpdateButtonVisibility: the button
  // is seen only when both allow it.
  auto& group = _backButton->GetOrAddComponent<Engine::CanvasGroup>();
  group.Alpha = isBlocked ? 0 : 1;
  group.BlocksRaycasts = !isBlocked;
}

void GameHudController::SetSoftCurrencyVisible(bool visible) {
  _softCurrencyView->SetVisible(visible, false);
}

void GameHudController::SubscribleGoldChangeUI() {
  _coinHudCurrencyView->SubscrbileCurrencyChange();
}

void GameHudController::UnsubscribleGoldChangeUI() {
  _coinHudCurrencyView->UnsubscrbileCurrencyChange();
}

void GameHudController::UpdateLatestCurrency() {
  _coinHudCurrencyView->UpdateLatestCurrency();
}

void GameHudController::OnClickBackButton() {
  // Joins the path that Escape takes when back_button_enabled is on, so the same refusals apply to
  // a click.
  Services::Get().Resolve<BackButtonManager>()->BackButtonPressed();
}

}  // namespace Zelkin
