/*
 * Fills a question popup through setters that return the popup itself, then runs the callback of
 * the button that was pressed and closes the screen. A title setter belongs first in the chain: it
 * switches to the layout with one button and sets _closeOnConfirm, which the callback setters
 * read; the second action's setter then switches to two buttons. Close and ConfirmSecondAction
 * answer through Answer, while Confirm has its own path. Both paths lead to HidePopup, Confirm's
 * only if _closeOnConfirm is set, and from there on _isClosing shuts out further answers.
 */
#include "game/ui/popups/confirmation_popup_controller.h"

#include "engine/sound/sounds.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/widgets/button.h"
#include "framework/platform/locale/text/localized_text_mesh.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

namespace {
/// Gives each image of a button the look of the image with the same name in another.
void TakeLook(Engine::Button& button, const Engine::Button& model) {
  button.PressedSprite = model.PressedSprite;
  // Parts are paired by name. One that has no namesake in the button, or lacks an image on either
  // side, is skipped and keeps its look.
  for (const auto& part : model.Transform().Children()) {
    const Engine::Transform* own = button.Transform().Find(part->Host().Name);
    const auto* from = part->Host().GetComponent<Engine::Image>();
    auto* to = own ? own->Host().GetComponent<Engine::Image>() : nullptr;
    if (!from || !to) continue;
    to->Sprite = from->Sprite;
    to->Color = from->Color;
    to->BottomColor = from->BottomColor;
  }
}
}  // namespace

void ConfirmationPopupController::Describe(Engine::TypeBuilder<Self>& type) {
  // A value that comes in through closeOnConfirm lasts only until a title setter runs, since both
  // of those set it to true.
  type.Base<Engine::Component>()
      .Field("confirmButtonText", &Self::_confirmButtonText)
      .Field("confirmButtonTextSmall", &Self::_confirmButtonTextSmall)
      .Field("confirmSecondButtonText", &Self::_confirmSecondButtonText)
      .Field("titleText", &Self::_titleText)
      .Field("descText", &Self::_descText)
      .Field("closeText", &Self::_closeText)
      .Field("oneButtonContainer", &Self::_oneButtonContainer)
      .Field("twoButtonContainer", &Self::_twoButtonContainer)
      .Field("closeButton", &Self::_closeButton)
      .Field("confirmButton", &Self::_confirmButton)
      .Field("confirmCostButton", &Self::_confirmCostButton)
      .Field("redButton", &Self::_redButton)
      .Field("closeOnConfirm", &Self::_closeOnConfirm)
      .Operation("Close", &Self::Close)
      .Operation("Confirm", &Self::Confirm)
      .Operation("ConfirmSecondAction", &Self::ConfirmSecondAction);
}

void ConfirmationPopupController::SpawnPopup(Veltrane::ScreenCreatedCallback onCreated) {
  Veltrane::UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(LoadPrefab(), true, std::move(onCreated));
}

auto ConfirmationPopupController::SetTitleAndDescription(std::string titleTid, std::string descTid,
                                                         const std::vector<std::string>& paramsDesc) -> Self& {
  // Must be set before the callback setters run, because they read it to decide whether the close
  // button goes.
  _closeOnConfirm = true;
  _titleText->SetTextKey(std::move(titleTid));
  Veltrane::LocalizeTextKey description(std::move(descTid));
  for (const std::string& parameter : paramsDesc) description.AddParamText(parameter);
  _descText->SetLocalizedTextKey(std::move(description));
  ShowLayout(false);
  return *this;
}

auto ConfirmationPopupController::SetTitleAndDescriptionValues(const std::string& titleValue,
                                                               const std::string& descValue) -> Self& {
  _closeOnConfirm = true;
  _titleText->SetTextValue(titleValue);
  _descText->SetTextValue(descValue);
  ShowLayout(false);
  return *this;
}

auto ConfirmationPopupController::SetConfirmationCallback(Engine::Action onConfirm, const std::string& confirmTid)
    -> Self& {
  _onConfirm = std::move(onConfirm);
  for (const Text& label : {_confirmButtonText, _confirmButtonTextSmall}) {
    if (label) label->SetTextKey(confirmTid.empty() ? StandardOkButton : confirmTid);
  }
  // When Confirm leaves the popup open, the close button has to stay even without an action, as
  // the player still needs a way out.
  return !_onConfirm && _closeOnConfirm ? HideCloseButton() : *this;
}

auto ConfirmationPopupController::SetConfirmButtonTextValue(const std::string& confirmText) -> Self& {
  for (const Text& label : {_confirmButtonText, _confirmButtonTextSmall}) {
    if (label) label->SetTextValue(confirmText);
  }
  // A text given as a value is shown on the plain confirm button, so the one with a cost makes
  // room for it.
  if (_confirmCostButton) _confirmCostButton->Host().SetActive(false);
  _confirmButton->Host().SetActive(true);
  return *this;
}

auto ConfirmationPopupController::SetSecondActionConfirmationCallback(Engine::Action onConfirm,
                                                                      const std::string& confirmTid) -> Self& {
  // Undoes the layout with one button that a title setter chose. A title setter called after this
  // would hide the second button again.
  ShowLayout(true);
  _onSecondActionConfirm = std::move(onConfirm);
  _confirmSecondButtonText->SetTextKey(confirmTid.empty() ? StandardCancelButton : confirmTid);
  return !_onSecondActionConfirm && _closeOnConfirm ? HideCloseButton() : *this;
}

auto ConfirmationPopupController::SetSecondConfirmButtonTextValue(const std::string& confirmText) -> Self& {
  _confirmSecondButtonText->SetTextValue(confirmText);
  return *this;
}

auto ConfirmationPopupController::SetCancelCallback(Engine::Action onCancel) -> Self& {
  _onCancel = std::move(onCancel);
  return *this;
}

auto ConfirmationPopupController::SetCancelTid(std::string tid) -> Self& {
  _closeText->SetTextKey(std::move(tid));
  return *this;
}

auto ConfirmationPopupController::HideCloseButton() -> Self& {
  if (_closeButton) _closeButton->Host().SetActive(false);
  return *this;
}

auto ConfirmationPopupController::SetRedConfirmButton() -> Self& {
  TakeLook(*_confirmButton, *_redButton);
  // No field refers to the button around the small label, so it is looked up among the label's
  // parents.
  if (_confirmButtonTextSmall) {
    TakeLook(*Engine::Ref(_confirmButtonTextSmall->Host().GetComponentInParent<Engine::Button>()), *_redButton);
  }
  return *this;
}

void ConfirmationPopupController::ShowLayout(bool hasTwoButtons) {
  if (_oneButtonContainer) _oneButtonContainer->SetActive(!hasTwoButtons);
  if (_twoButtonContainer) _twoButtonContainer->SetActive(hasTwoButtons);
}

void ConfirmationPopupController::Confirm() {
  if (_isClosing) return;
  Engine::Sounds::Get().Play(AudioIds::kBtnClose);
  // The action may set another callback while it runs; the local copy keeps the running one alive
  // until it returns.
  const Engine::Action action = _onConfirm;
  action();
  // With _closeOnConfirm false the popup stays open and _isClosing stays false, so Confirm can run
  // again on the next press.
  if (_closeOnConfirm) HidePopup();
}

// Takes the action by value, so the callback that runs does not depend on the member it came from.
// Unlike Confirm it closes the popup whatever _closeOnConfirm says.
void ConfirmationPopupController::Answer(Engine::Action action) {
  if (_isClosing) return;
  action();
  Engine::Sounds::Get().Play(AudioIds::kBtnClose);
  HidePopup();
}

void ConfirmationPopupController::HidePopup() {
  if (IsDestroyed()) return;  // the action has restarted the game
  OnClose();
  _isClosing = true;
  // Asked a second time because OnClose runs the caller's code, which may have destroyed the popup
  // as well.
  if (!IsDestroyed()) Veltrane::UIScreenManagerExtension::CloseScreenOf(*this, true);
}

}  // namespace Zelkin
