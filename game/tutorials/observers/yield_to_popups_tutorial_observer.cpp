/*
 * Shows or hides the tutorial overlay according to the screen in front. The screen current at the
 * trigger is followed first; whenever a followed screen is covered or uncovered, the overlay is
 * switched and a new front screen joins the list, which lasts until the next trigger.
 */
#include "game/tutorials/observers/yield_to_popups_tutorial_observer.h"

#include "framework/ui/screens/ui_screen_manager_handler.h"
#include "game/ui/tutorial/hand/tutorial_overlay.h"

namespace Zelkin {

using Veltrane::UIScreen;
using Veltrane::UIScreenManagerHandler;

namespace {
bool Contains(const std::vector<Engine::Ref<UIScreen>>& screens, const UIScreen* screen) {
  return std::ranges::any_of(screens, [screen](const auto& one) { return one.Get() == screen; });
}
}  // namespace

void YieldToPopupsTutorialObserver::OnTriggered(Veltrane::ITutorial&) {
  // Ends the subscriptions of an earlier run, passing over references that have become empty.
  for (const auto& screen : std::exchange(_followed, {})) {
    if (!screen) continue;
    screen->Covered -= Engine::Method<&YieldToPopupsTutorialObserver::OnFrontChanged>(this);
    screen->Uncovered -= Engine::Method<&YieldToPopupsTutorialObserver::OnFrontChanged>(this);
  }
  if (UIScreen* screen = UIScreenManagerHandler::ResolveUIScreenManager()->CurrentScreen()) Follow(screen);
}

void YieldToPopupsTutorialObserver::Follow(UIScreen* screen) {
  _followed.emplace_back(screen);
  screen->Covered += Engine::Method<&YieldToPopupsTutorialObserver::OnFrontChanged>(this);
  screen->Uncovered += Engine::Method<&YieldToPopupsTutorialObserver::OnFrontChanged>(this);
}

void YieldToPopupsTutorialObserver::OnFrontChanged(UIScreen&) {
  TutorialOverlay* overlay = TutorialOverlay::Current();
  if (!overlay) return;
  UIScreen* front = UIScreenManagerHandler::ResolveUIScreenManager()->CurrentScreen();
  // Only the first followed screen counts here: popups are in the list too, but must still hide
  // the overlay.
  overlay->Host().SetActive(front == _followed.front().Get() || Contains(overlay->OpenedScreens, front));
  // The check keeps a screen from being subscribed twice.
  if (!Contains(_followed, front)) Follow(front);  // the tutorial may open one over it
}

}  // namespace Zelkin
