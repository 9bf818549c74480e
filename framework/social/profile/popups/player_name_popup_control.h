#pragma once

#include "framework/social/profile/popups/profile_popup_control.h"

namespace Engine {
class InputField;
class Label;
}  // namespace Engine

namespace Veltrane {

class InteractabilityAction;

/// The player types a name. Any text that is not empty will do; the field sets the limit.
class PlayerNamePopupControl final : public ProfilePopupControl {
 public:
  static constexpr int DefaultPlayerNameCharacterLimit = 15;

  static void Describe(Engine::TypeBuilder<PlayerNamePopupControl>& type);

  /// An empty one clears the field, and the former name stays.
  void SetPlayerName(const std::string& value);
  void OnPlayerNameChanged(const std::string& currentValue);
  void OnOk();

 protected:
  void OnStart() override;

 private:
  Engine::Routine FocusWhenShown();

  Engine::Ref<InteractabilityAction> _okButton;
  Engine::Ref<Engine::Label> _descriptionLabel;
  Engine::Ref<Engine::InputField> _playerNameInputField;
  Engine::Ref<Engine::Image> _portraitImage;
};

}  // namespace Veltrane
