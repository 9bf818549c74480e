/*
 * Takes the player's answer from the tapped button of the rating popup, passes it to the rater and
 * closes the screen.
 */
#include "game/features/rating/game_app_rater_popup_controller.h"

#include "engine/sound/sounds.h"
#include "framework/core/services/services.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

void GameAppRaterPopupController::Describe(Engine::TypeBuilder<GameAppRaterPopupController>& type) {
  type.Base<Engine::Component>()
      .Operation("OnOKButtonPressed", &GameAppRaterPopupController::OnOKButtonPressed)
      .Operation("OnCancelButtonPressed", &GameAppRaterPopupController::OnCancelButtonPressed)
      .Operation("OnDelayButtonPressed", &GameAppRaterPopupController::OnDelayButtonPressed);
}

void GameAppRaterPopupController::Answer(Veltrane::RateRequestResult result) {
  // The exchange returns the old flag: false for the first tap, which goes on, and true for later
  // ones, which end here.
  if (std::exchange(_isAnswered, true)) return;  // it closes only some frames later
  Engine::Sounds::Get().Play(AudioIds::kBtnClose);
  // Without a registered rater the answer is dropped, but the popup still closes.
  if (auto* rater = Veltrane::Services::Get().Resolve<Veltrane::IAppRater>()) rater->OnRequestResult(result);
  Veltrane::UIScreenManagerExtension::CloseScreenOf(*this);
}

}  // namespace Zelkin
