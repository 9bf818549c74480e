/*
 * Gives list mode screens two ways out: straight to home, or through a "coming soon" popup whose
 * action leads there. Both close the screen they are given, so the caller should not count on it
 * afterwards.
 */
#include "game/modes/entries/list_mode_screen.h"

#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/screens/home/home_screen_loader.h"
#include "game/screens/popups/coming_soon_popup_controller.h"

namespace Zelkin {

void ListModeScreen::LeaveForHome(const Engine::Component& screen) {
  Veltrane::UIScreenManagerExtension::CloseScreenOf(screen);
  HomeScreenLoader::OpenHome();
}

void ListModeScreen::ShowComingSoon(const Engine::Component& screen) {
  // The action refers to the screen and is tied to it. The callback below copies the action,
  // because this local ends with the method.
  const Engine::Action leave = Engine::Tied(&screen, [&screen] { LeaveForHome(screen); });
  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(
      Veltrane::UIScreen::Load("screens/coming_soon"), false,
      [leave](Veltrane::UIScreen& popup) { popup.Host().GetComponent<ComingSoonPopupController>()->Init(leave); });
}

}  // namespace Zelkin
