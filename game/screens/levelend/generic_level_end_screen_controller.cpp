#include "game/screens/levelend/generic_level_end_screen_controller.h"

#include "engine/motion/transform_tweens.h"
#include "game/ui/navigation/home_screen_loader.h"

namespace Zelkin {

void GenericLevelEndScreenController::Describe(Engine::TypeBuilder<GenericLevelEndScreenController>& type) {
  type.Base<Component>()
      .Field("playButton", &GenericLevelEndScreenController::_playButton)
      .Operation("OnClickPlay", &GenericLevelEndScreenController::OnClickPlay);
}

void GenericLevelEndScreenController::OnEnable() {
  Engine::Transform& button = _playButton->Transform();
  _playButton->SetActive(true);
  Engine::TweensOf(&button).Kill();
  button.SetLocalScale({});
  Engine::ScaleTo(button, 1, 0.5f).SetEase(Engine::Ease::OutBounce).SetDelay(0.3f);
}

void GenericLevelEndScreenController::OnBackKey() {
  if (_onClickPlayAction) HomeScreenLoader::ReturnHome();
}

}  // namespace Zelkin
