/*
 * Fills the home screen and answers its play button. On start the label gets the current level, or
 * a localized text once no level is left, and picture downloads are queued. A press asks the mode
 * again instead of relying on the label, then either starts the mode or pushes the popup.
 */
#include "game/screens/home/home_screen_controller.h"

#include "engine/sound/sounds.h"
#include "engine/ui/graphics/label.h"
#include "framework/core/services/services.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "framework/ui/screens/ui_screen_manager_handler.h"
#include "game/features/themes/screens/theme_background_screen_controller.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/screens/home/pallomar_utils.h"
#include "game/ui/feedback/audio_ids.h"
#include "game/ui/navigation/back_button_manager.h"
#include "game/ui/navigation/coming_soon_popup_controller.h"

namespace Zelkin {

void HomeScreenController::Describe(Engine::TypeBuilder<HomeScreenController>& type) {
  type.Base<Engine::Component>()
      .Field("levelText", &HomeScreenController::_levelText)
      .Field("comingSoonPopup", &HomeScreenController::_comingsoonPopup)
      .Operation("OnClickPlay", &HomeScreenController::OnClickPlay);
}

void HomeScreenController::OnStart() {
  const int level = PlayedMode().CurrentLevel();
  _levelText->SetText(!PlayedMode().NoMoreLevels() ? "PLAY\nLevel " + Engine::ToText(level)
                                                   : Veltrane::LocalizeTextKey("coming_soon").Localize());
  // Also one that the player won and did not stay to claim
  if (auto* background = ThemeBackgroundScreenController::Find()) background->ShowCurrentTheme();
  // Both look one level past the completed ones and may queue nothing, so they need no check here.
  Pallomar::Utils::PreloadThemeImage();
  Pallomar::Utils::PreloadTileRewardImage();
}

void HomeScreenController::OnClickPlay() {
  Engine::Sounds::Get().Play(AudioIds::kBtnMain);
  // Starting the mode ends the press; the popup below is reached only when no level remains.
  if (!PlayedMode().NoMoreLevels()) return PlayedMode().StartMode();
  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(_comingsoonPopup.Get(), false,
                                                                          &SetupComingSoonScreen);
}

void HomeScreenController::SetupComingSoonScreen(Veltrane::UIScreen& screen) {
  // No follow-up action is given, whereas the level end passes its way home to the same popup.
  if (auto* popup = screen.Host().GetComponent<ComingSoonPopupController>()) popup->Init(nullptr);
}

bool HomeScreenController::OnBackKey() {
  Veltrane::Services::Get().Resolve<BackButtonManager>()->CloseApp();
  return false;
}

}  // namespace Zelkin
