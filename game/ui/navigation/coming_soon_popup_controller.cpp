#include "game/ui/navigation/coming_soon_popup_controller.h"

#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/ui/navigation/home_screen_loader.h"

namespace Zelkin {

void ComingSoonPopupController::Close() {
  if (!HomeScreenLoader::IsHomeEnabled()) return HomeScreenLoader::ReturnHome();
  Veltrane::UIScreenManagerExtension::CloseScreenOf(*this);
}

}  // namespace Zelkin
