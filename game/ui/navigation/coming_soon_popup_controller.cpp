#include "game/ui/navigation/coming_soon_popup_controller.h"

#include "engine/sound/sounds.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/ui/navigation/home_screen_loader.h"

namespace Zelkin {

void ComingSoonPopupController::Close() {
  if (!HomeScreenLoader::IsHomeEnabled()) return HomeScreenLoader::ReturnHome();
  Veltrane::UIScreenManagerExtension::CloseScreenOf(*this);
}

void ComingSoonPopupController::OnBackKey() {
  Engine::Sounds::Get().Play(AudioIds::kBtnClose);
  _button->Press();
}

}  // namespace Zelkin
