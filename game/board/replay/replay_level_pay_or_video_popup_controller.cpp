/*
 * Fills in the replay offer and chooses which button declines it, depending on whether a rewarded
 * video can be offered.
 */
#include "game/board/replay/replay_level_pay_or_video_popup_controller.h"

#include "engine/sound/sounds.h"
#include "engine/ui/widgets/button.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

void ReplayLevelPayOrVideoPopupController::Describe(Engine::TypeBuilder<ReplayLevelPayOrVideoPopupController>& type) {
  type.Base<PayOrVideoPopupController>().Field("noButton", &ReplayLevelPayOrVideoPopupController::_noButton);
}

void ReplayLevelPayOrVideoPopupController::OnAwake() {
  PayOrVideoPopupController::OnAwake();
  // Saying no runs the inherited close handler, so it needs no decision of its own.
  _noButton->Clicked += Engine::Method<&ReplayLevelPayOrVideoPopupController::OnClosePressed>(this);
}

void ReplayLevelPayOrVideoPopupController::Init(const ReplayLevelConfig& config) {
  PayOrVideoPopupController::Init(config);
  // The two conditions are opposites, so one button to decline is active and the other is hidden.
  _noButton->Host().SetActive(DoNotShowRewardedVideo());
  _closeButton->Host().SetActive(!DoNotShowRewardedVideo());
  _descriptionText->SetLocalizedTextKey(
      Veltrane::LocalizeTextKey(config.DescriptionTid).AddParamText(config.ExtraTries));
  Engine::Sounds::Get().Play(AudioIds::kSfxNegative);
}

}  // namespace Zelkin
