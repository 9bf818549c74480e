#pragma once

#include "engine/ui/widgets/button.h"
#include "framework/ui/screens/actions/back_key_handler.h"

namespace Zelkin {

/// Says that no level is left; the template "screens/coming_soon". Its button closes it, but where home is switched
/// off nothing lies behind it, and the button asks whether to leave the game.
class ComingSoonPopupController final : public Engine::Component, public Veltrane::IBackKeyHandler {
 public:
  static void Describe(Engine::TypeBuilder<ComingSoonPopupController>& type) {
    type.Base<Engine::Component>()
        .Field("button", &ComingSoonPopupController::_button)
        .Operation("Close", &ComingSoonPopupController::Close);
  }

  /// What else the button does, in place of what code gave it before; may be null.
  void Init(Engine::Action onClick) {
    _button->Clicked.Clear();
    _button->Clicked += std::move(onClick);
  }
  void Close();
  bool OnBackKey() override;

 private:
  Engine::Ref<Engine::Button> _button;
};

}  // namespace Zelkin
