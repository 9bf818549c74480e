/*
 * Closes the popup, or leads to the question about quitting where home is off, and makes the back
 * key act as a press of its button.
 */
#include "game/ui/navigation/coming_soon_popup_controller.h"

#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/ui/navigation/home_screen_loader.h"

namespace Zelkin {

void ComingSoonPopupController::Close() {
  if (HomeScreenLoader::IsHomeEnabled()) {
    Veltrane::UIScreenManagerExtension::CloseScreenOf(*this);
  } else {
    HomeScreenLoader::ReturnHome();
  }
}

bool ComingSoonPopupController::OnBackKey() {
  _button->Press();
  // With home off the press does not close the popup, so false keeps the close sound from playing.
  return HomeScreenLoader::IsHomeEnabled();
}

}  // namespace Zelkin
