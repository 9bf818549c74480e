#pragma once

#include "framework/ui/screens/actions/back_key_handler.h"
#include "framework/ui/screens/actions/ui_screen_action.h"
#include "framework/ui/widgets/buttons.h"

namespace Veltrane {

/// A question with two buttons, in plain texts; the template "gui/two_button_popup". Every answer closes it.
class ConfirmationPopup final : public Engine::Component, public IBackKeyHandler {
 public:
  enum class ButtonColor { Red, Green, Blue, Yellow };
  struct Data {
    struct ButtonData {
      std::string Text;
      ButtonColor Color = ButtonColor::Red;
      Engine::Action Pressed = {};
    };
    std::string Title, Description;
    ButtonData LeftButton{"Accept", ButtonColor::Red}, RightButton{"Cancel", ButtonColor::Blue};
    bool AllowCloseWithBackground = true;
    Engine::Action CloseWithBackgroundAction;
  };

  static void Describe(Engine::TypeBuilder<ConfirmationPopup>& type);

  /// Once, from the callback of its push.
  void Init(const Data& data);
  void Close() { _closeHandler->Run(); }
  /// Counts as a tap on the background.
  bool OnBackKey() override;

 private:
  void InitButton(const Data::ButtonData& buttonData, Engine::RectTransform& placeholder);
  void Bind(Engine::Button& button, const Engine::Action& action);

  Engine::Ref<ButtonWithTextController> _redButtonPrefab, _blueButtonPrefab, _greenButtonPrefab, _yellowButtonPrefab;
  Engine::Ref<Engine::Label> _title, _description;
  Engine::Ref<Engine::Button> _closingBackground;
  Engine::Ref<Engine::RectTransform> _leftButtonPlaceholder, _rightButtonPlaceholder;
  Engine::Ref<UIScreenAction> _closeHandler;
  bool _isAnswered = false;
};

}  // namespace Veltrane
