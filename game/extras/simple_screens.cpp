/*
 * Holds small components that turn scene events into calls on the screen manager. One closes its
 * own screen once that has been shown, one pushes a configured list of screens at start, and one
 * hides the current screen when its button is pressed.
 */
#include "game/extras/simple_screens.h"

#include "framework/ui/screens/ui_screen_manager_extension.h"

namespace Zelkin {

void SplashScreenController::Describe(Engine::TypeBuilder<SplashScreenController>& type) {
  type.Base<Engine::Component>().Operation("OnScreenShown", &SplashScreenController::OnScreenShown);
}

void SplashScreenController::OnAwake() {
  // A UIScreenListener would start too late for a screen that skips its animation.
  if (auto* screen = Host().GetComponentInParent<Veltrane::UIScreen>()) {
    // Without a screen above it nothing is subscribed, and the closing is left to the registered
    // operation.
    screen->Shown += Engine::Tied(this, [this](Veltrane::UIScreen&) { OnScreenShown(); });
  }
}

void SplashScreenController::OnScreenShown() {
  Veltrane::UIScreenManagerExtension::CloseScreenOf(*this, true);
}

void ScreenToLoadOnStart::Describe(Engine::TypeBuilder<ScreenToLoadOnStart>& type) {
  type.Base<Engine::Component>().Field("screens", &ScreenToLoadOnStart::_screens);
}

void ScreenToLoadOnStart::OnStart() {
  for (const auto& screen : _screens) {
    // Screens are pushed in list order, so the last entry ends up on top.
    Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(screen.Get(), true);
  }
}

void WSShopController::Describe(Engine::TypeBuilder<WSShopController>& type) {
  type.Base<Engine::Component>().Operation("OnPressClose", &WSShopController::OnPressClose);
}

void WSShopController::OnPressClose() {
  Veltrane::IUIScreenManager& screens = *Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
  // Hides whichever screen is current at the moment of the press.
  screens.Hide(screens.CurrentScreen(), true, true);
}

}  // namespace Zelkin
