/*
 * Switches the four counters of the shared HUD and lets each screen choose which of them it wants.
 * The controller hands itself to IStaticHudProvider in OnAwake; a screen's
 * StaticHudVisibilityAction looks it up there once, in OnStart, so it has to be registered by
 * then. After that, the screen's Uncovered event applies the choice again, and its Hide event can
 * bring all four counters back. The controller also starts the routine that consumes pending
 * rewards after a delay.
 */
#include "framework/economy/hud/static_hud_controller.h"

#include "framework/core/services/services.h"
#include "framework/economy/hud/hud_element.h"
#include "framework/economy/rewards/pending_rewards_manager.h"
#include "framework/ui/screens/ui_screen.h"

namespace Veltrane {

void StaticHudController::Describe(Engine::TypeBuilder<StaticHudController>& type) {
  using Self = StaticHudController;
  type.Base<Engine::Component>()
      .Field("playerLevelView", &Self::_playerLevelView)
      .Field("energyView", &Self::_energyView)
      .Field("softCurrencyView", &Self::_softCurrencyView)
      .Field("hardCurrencyView", &Self::_hardCurrencyView)
      .Field("pendingFeedbackFromTransform", &Self::_pendingFeedbackFromTransform)
      .Field("delayBeforeFeedback", &Self::_delayBeforeFeedback)
      .Operation("SetPlayerLevelViewVisible", &Self::SetPlayerLevelViewVisible)
      .Operation("SetEnergyViewVisible", &Self::SetEnergyViewVisible)
      .Operation("SetSoftCurrencyVisible", &Self::SetSoftCurrencyVisible)
      .Operation("SetHardCurrencyViewVisible", &Self::SetHardCurrencyViewVisible)
      .Operation("ResetViewsVisibility", &Self::ResetViewsVisibility)
      .Operation("HideAll", &Self::HideAll)
      .Operation("BringToFront", &Self::BringToFront);
}

void StaticHudController::OnAwake() {
  // With no provider bound the controller still answers direct calls, but screens cannot find it.
  if (auto* provider = Services::Get().Resolve<IStaticHudProvider>()) provider->SetStaticHudController(this);
}

void StaticHudController::OnStart() {
  StartCoroutine(ConsumePendingRewardsAfter(_delayBeforeFeedback, _pendingFeedbackFromTransform, &Transform()));
}

void StaticHudController::SetVisible(const Engine::Ref<HudElement>& view, bool visible) {
  // The false is skipAnimation, so a counter with an animator comes and goes with its animation.
  if (view) view->SetVisible(visible, false);
}

void StaticHudController::SetAllVisible(bool visible) {
  for (const auto& view : {_playerLevelView, _energyView, _softCurrencyView, _hardCurrencyView}) {
    SetVisible(view, visible);
  }
}

void StaticHudVisibilityAction::Describe(Engine::TypeBuilder<StaticHudVisibilityAction>& type) {
  using Self = StaticHudVisibilityAction;
  type.Base<Engine::Component>()
      .Field("currentScreen", &Self::_currentScreen)
      .Field("bringHudFront", &Self::_bringHudFront)
      .Field("resetVisibilityOnDestroy", &Self::_resetVisibilityOnDestroy)
      .Field("showPlayerLevel", &Self::_showPlayerLevel)
      .Field("showEnergy", &Self::_showEnergy)
      .Field("showSoftCurrency", &Self::_showSoftCurrency)
      .Field("showHardCurrency", &Self::_showHardCurrency)
      .Operation("RefreshStaticHudVisibility", &Self::RefreshStaticHudVisibility);
}

void StaticHudVisibilityAction::OnStart() {
  const auto* provider = Services::Get().Resolve<IStaticHudProvider>();
  // Kept as a Ref that turns null when the controller is destroyed, which is why the later
  // handlers check it again.
  _staticHudController = provider ? provider->StaticHudController() : nullptr;
  if (!_staticHudController) return;
  if (_bringHudFront) _staticHudController->BringToFront();
  RefreshStaticHudVisibility();
  // Without a screen the choice is applied this one time and neither event is followed.
  if (!_currentScreen) return;
  _currentScreen->Uncovered += Engine::Method<&StaticHudVisibilityAction::OnUncovered>(this);
  _currentScreen->Hide += Engine::Method<&StaticHudVisibilityAction::OnHide>(this);
}

// Sets all four counters, the wanted and the unwanted, so the result does not depend on what
// another screen left behind.
void StaticHudVisibilityAction::RefreshStaticHudVisibility() {
  if (!_staticHudController) return;
  _staticHudController->SetPlayerLevelViewVisible(_showPlayerLevel);
  _staticHudController->SetEnergyViewVisible(_showEnergy);
  _staticHudController->SetSoftCurrencyVisible(_showSoftCurrency);
  _staticHudController->SetHardCurrencyViewVisible(_showHardCurrency);
}

void StaticHudVisibilityAction::OnHide(UIScreen&) {
  // Despite the flag's name, this happens on the screen's Hide event. It shows all four counters
  // and does not restore the set that was visible before this screen.
  if (_resetVisibilityOnDestroy && _staticHudController) _staticHudController->ResetViewsVisibility();
}

}  // namespace Veltrane
