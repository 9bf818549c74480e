#include "game/tutorials/observers/yield_to_popups_tutorial_observer.h"

#include "framework/ui/screens/ui_screen_manager_handler.h"
#include "game/ui/tutorial/hand/tutorial_overlay.h"

namespace Zelkin {

void YieldToPopupsTutorialObserver::OnTriggered(Veltrane::ITutorial&) {
  Release();
  _screen = Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->CurrentScreen();
  if (!_screen) return;
  _screen->Covered += Engine::Method<&YieldToPopupsTutorialObserver::OnCovered>(this);
  _screen->Uncovered += Engine::Method<&YieldToPopupsTutorialObserver::OnUncovered>(this);
}

void YieldToPopupsTutorialObserver::OnCovered(Veltrane::UIScreen&) {
  if (TutorialOverlay* overlay = TutorialOverlay::Current()) overlay->Host().SetActive(false);
}

void YieldToPopupsTutorialObserver::OnUncovered(Veltrane::UIScreen&) {
  if (TutorialOverlay* overlay = TutorialOverlay::Current()) overlay->Host().SetActive(true);
}

void YieldToPopupsTutorialObserver::Release() {
  const auto screen = std::exchange(_screen, nullptr);
  if (!screen) return;
  screen->Covered -= Engine::Method<&YieldToPopupsTutorialObserver::OnCovered>(this);
  screen->Uncovered -= Engine::Method<&YieldToPopupsTutorialObserver::OnUncovered>(this);
}

}  // namespace Zelkin
