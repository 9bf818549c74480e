/*
 * Passes the interactable state on to the button of its host object and plays a sound when
 * pressed.
 */
#include "game/board/power_ups/power_up_button_controller.h"

#include "engine/sound/sounds.h"
#include "engine/ui/widgets/button.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

void PowerUpButtonController::Describe(Engine::TypeBuilder<PowerUpButtonController>& type) {
  type.Base<UiComponent>()
      .Field("blocked", &PowerUpButtonController::_blocked)
      .Operation("OnPowerUpPressed", &PowerUpButtonController::OnPowerUpPressed);
}

void PowerUpButtonController::SetInteractable(bool interactable) {
  // A host without a Button is left as it is.
  if (auto* button = Host().GetComponent<Engine::Button>()) button->SetInteractable(interactable);
}

void PowerUpButtonController::OnPowerUpPressed() {
  Engine::Sounds::Get().Play(AudioIds::kSfxTip01);
}

}  // namespace Zelkin
