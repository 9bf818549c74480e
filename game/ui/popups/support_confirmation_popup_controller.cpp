/*
 * Gives the popup two answers, to write to support or to cancel, which both end in HidePopup and
 * so share its sound and its way of closing the screen.
 */
#include "game/ui/popups/support_confirmation_popup_controller.h"

#include "engine/sound/sounds.h"
#include "framework/core/services/services.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "framework/vendors/customer_support_service.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

void SupportConfirmationPopupController::Describe(Engine::TypeBuilder<SupportConfirmationPopupController>& type) {
  type.Base<Engine::Component>()
      .Operation("OnSupport", &SupportConfirmationPopupController::OnSupport)
      .Operation("OnCancel", &SupportConfirmationPopupController::OnCancel);
}

void SupportConfirmationPopupController::OnSupport() {
  // Without a support service no conversation opens, but the popup still closes.
  if (auto* support = Veltrane::Services::Get().Resolve<Veltrane::ICustomerSupportService>())
    support->ShowConversation();
  HidePopup();
}

void SupportConfirmationPopupController::HidePopup() {
  Engine::Sounds::Get().Play(AudioIds::kBtnClose);
  Veltrane::UIScreenManagerExtension::CloseScreenOf(*this, true);
}

}  // namespace Zelkin
