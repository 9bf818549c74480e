/*
 * Runs a plain level end: Init supplies the text and the action, and each enabling animates the
 * play button. The stored action also serves as the sign that the player has not pressed play yet.
 */
#include "game/screens/levelend/generic_level_end_screen_controller.h"

#include "engine/motion/transform_tweens.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "game/ui/navigation/home_screen_loader.h"

namespace Zelkin {

void GenericLevelEndScreenController::Describe(Engine::TypeBuilder<GenericLevelEndScreenController>& type) {
  type.Base<Component>()
      .Field("description", &GenericLevelEndScreenController::_description)
      .Field("playButton", &GenericLevelEndScreenController::_playButton)
      .Operation("OnClickPlay", &GenericLevelEndScreenController::OnClickPlay);
}

void GenericLevelEndScreenController::Init(const std::string& description, PlayAction onClickPlayAction) {
  _description->SetTextKey(description);
  _onClickPlayAction = std::move(onClickPlayAction);
}

void GenericLevelEndScreenController::OnEnable() {
  Engine::Transform& button = _playButton->Transform();
  _playButton->SetActive(true);
  // A tween left from an earlier enabling would compete with the new one for the scale.
  Engine::TweensOf(&button).Kill();
  button.SetLocalScale({});
  Engine::ScaleTo(button, 1, 0.5f).SetEase(Engine::Ease::OutBounce).SetDelay(0.3f);
}

bool GenericLevelEndScreenController::OnBackKey() {
  // Pressing play empties the action, so from then on back returns false without calling
  // ReturnHome.
  return _onClickPlayAction && HomeScreenLoader::ReturnHome();
}

}  // namespace Zelkin
