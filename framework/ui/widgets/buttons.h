#pragma once

#include "engine/ui/graphics/label.h"
#include "engine/ui/widgets/button.h"

namespace Veltrane {

/// Names the parts of a button template for code that copies it.
class ButtonWithTextController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ButtonWithTextController>& type);
  Engine::Ref<Engine::Button> Button;
  Engine::Ref<Engine::Label> Label;
};

/// Switches a control on or off, and lets the template do more about it.
class InteractabilityAction final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<InteractabilityAction>& type);
  void SetInteractable(bool interactable);
  void ToggleInteractable() { SetInteractable(!_interactable->Interactable()); }

 private:
  Engine::Ref<Engine::Selectable> _interactable;
  Engine::DesignerEvent<> _onSetInteractable, _onSetNonInteractable;
};

/// On or off, as two buttons of which one is shown. The template binds both to OnToggle.
class UIToggleController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<UIToggleController>& type);

  Engine::DesignerEvent<bool> Toggled;

  bool IsOn() const { return _isOn; }
  /// Without raising Toggled.
  void SetValue(bool isOn);
  void OnToggle();

 protected:
  void OnAwake() override { SetValue(_isOn); }

 private:
  Engine::Ref<Engine::Button> _onButton, _offButton;
  bool _isOn = true;
};

}  // namespace Veltrane
