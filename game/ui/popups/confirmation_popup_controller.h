#pragma once

#include <string>
#include <vector>

#include "framework/ui/screens/ui_screen.h"

namespace Engine {
class Button;
}
namespace Veltrane {
class LocalizedTextMesh;
}

namespace Zelkin {

/// The game's question to the player: a title, a description, one or two buttons and a close button.
///
///   ConfirmationPopupController::SpawnPopup([](UIScreen& screen) {
///     screen.Host().Need<ConfirmationPopupController>()
///         .SetTitleAndDescription("reset_title", "reset_description").SetConfirmationCallback(reset, "reset_yes");
///   });
///
/// A "tid" is a text key; a "value" is shown as it is.
class ConfirmationPopupController final : public Engine::Component {
 public:
  using Self = ConfirmationPopupController;
  static constexpr const char* StandardOkButton = "alert_ok";
  static constexpr const char* StandardCancelButton = "rate_button_cancel";
  static void Describe(Engine::TypeBuilder<Self>& type);

  /// Null when the template is missing.
  static Veltrane::UIScreen* LoadPrefab() { return Veltrane::UIScreen::Load("ConfirmationPopup"); }
  static void SpawnPopup(Veltrane::ScreenCreatedCallback onCreated);

  /// Called whenever the popup closes itself.
  Engine::Action OnClose;

  // These two choose the layout with one button, which closes the popup
  Self& SetTitleAndDescription(std::string titleTid, std::string descTid,
                               const std::vector<std::string>& paramsDesc = {});
  Self& SetTitleAndDescriptionValues(const std::string& titleValue, const std::string& descValue);

  /// A button without an action does what the close button does, so that one is hidden then.
  Self& SetConfirmationCallback(Engine::Action onConfirm, const std::string& confirmTid = {});
  Self& SetConfirmButtonTextValue(const std::string& confirmText);
  /// Chooses the layout with two buttons.
  Self& SetSecondActionConfirmationCallback(Engine::Action onConfirm, const std::string& confirmTid = {});
  Self& SetSecondConfirmButtonTextValue(const std::string& confirmText);
  Self& SetCancelCallback(Engine::Action onCancel);
  Self& SetCancelTid(std::string tid);
  Self& HideCloseButton();
  Self& SetRedConfirmButton();

  // The buttons' handlers
  void Close() { Answer(_onCancel); }
  void Confirm();
  void ConfirmSecondAction() { Answer(_onSecondActionConfirm); }

 private:
  using Text = Engine::Ref<Veltrane::LocalizedTextMesh>;

  void ShowLayout(bool hasTwoButtons);
  void Answer(Engine::Action action);
  void HidePopup();

  Text _confirmButtonText, _confirmButtonTextSmall, _confirmSecondButtonText, _titleText, _descText, _closeText;
  Engine::Ref<Engine::SceneObject> _oneButtonContainer, _twoButtonContainer;
  Engine::Ref<Engine::Button> _closeButton, _confirmButton, _confirmCostButton;
  Engine::Ref<Engine::Button> _redButton;  // a template whose look a red button takes
  bool _closeOnConfirm = false;
  bool _isClosing = false;  // it goes only some frames later, and must not take a second answer
  Engine::Action _onCancel, _onConfirm, _onSecondActionConfirm;
};

}  // namespace Zelkin
