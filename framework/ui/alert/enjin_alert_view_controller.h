/*
 * Declares the template-based alert: a controller takes an EnjinAlertView through Setup and has
 * labels, an input field and buttons to fill, while each button component is given a text, a
 * position and its controller. The position has the same form as the index that OnButtonClicked
 * takes, so a press can travel back as a plain number. The base class asks just for Setup and
 * InputText, so another template can bring its own controller.
 */
#pragma once

#include "framework/ui/alert/enjin_alert_view.h"
#include "framework/ui/overlay/screen_space_overlay_view_controller.h"

namespace Engine {
class Button;
class InputField;
class Label;
}  // namespace Engine

namespace Veltrane {

class BaseEnjinAlertViewController : public ScreenSpaceOverlayViewController {
 public:
  static void Describe(Engine::TypeBuilder<BaseEnjinAlertViewController>& type);
  virtual std::optional<std::string> InputText() const = 0;
  virtual void Setup(EnjinAlertView& alertView) = 0;

 protected:
  // Lets the view reach _alertView, which is protected and has no setter here.
  friend class EnjinAlertView;
  std::shared_ptr<EnjinAlertView> _alertView;  // lives as long as this shows it
};

/// Fills the template of an alert; what has no text is deactivated. See content/templates/alert/alert.json.
class EnjinAlertViewController : public BaseEnjinAlertViewController {
 public:
  static void Describe(Engine::TypeBuilder<EnjinAlertViewController>& type);

  std::optional<std::string> InputText() const override;
  void Setup(EnjinAlertView& alertView) override;
  void OnButtonClicked(int index);

 private:
  static void SetupLabel(Engine::Label* label, const std::string& text);
  void SetupButtons(const std::vector<std::string>& texts);

  Engine::Ref<Engine::Label> _titleLabel, _messageLabel, _signatureLabel;
  Engine::Ref<Engine::InputField> _inputLabel;
  Engine::Ref<Engine::SceneObject> _buttons;
  // Shared ownership keeps the prefabs alive for as long as this controller holds them.
  std::shared_ptr<Engine::SceneObject> _buttonPrefab;
  std::shared_ptr<Engine::SceneObject> _secondaryButtonPrefab;  // optional: for all buttons but the first
  std::vector<Engine::Ref<Engine::SceneObject>> _madeButtons;
};

class EnjinAlertViewButton final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<EnjinAlertViewButton>& type);
  void Setup(const std::string& text, int position, EnjinAlertViewController* controller);

 protected:
  void OnStart() override;

 private:
  void OnClick();

  Engine::Ref<Engine::Label> _label;
  Engine::Ref<Engine::Button> _button;
  int _position = 0;
  Engine::Ref<EnjinAlertViewController> _controller;
};

}  // namespace Veltrane
