/*
 * Declares the tutorial steps that work through the overlay. A step holds its settings in
 * described fields, and the common base looks the overlay up in Start() and passes it to
 * StartOn(), where the step shows, hides or changes something. Steps then either complete at once
 * or wait for a callback. Two types stand outside this scheme: one only reports whether an overlay
 * exists, and the other opens a screen.
 */
#pragma once

#include "framework/tutorial/components/base_tutorial_component.h"
#include "game/ui/tutorial/overlay/gui_tutorial_controller.h"

namespace Veltrane {
class UIScreen;
}

namespace Zelkin {

/// An action on the overlay. Without an overlay it logs an error and completes, so that the tutorial can end.
class OverlayTutorialComponent : public Veltrane::BaseTutorialComponent {
 public:
  // Final, so that a derived step can not skip the check for an overlay. Its own work goes into
  // StartOn().
  void Start() final;

 protected:
  // Called with _completed already false. An implementation either sets it or arranges for a later
  // completion, otherwise the tutorial stays at this step.
  virtual void StartOn(GUITutorialController& overlay) = 0;
};

/// Completes at once, or with "hideOnClick" at a tap anywhere.
class ArrowTutorialComponent final : public OverlayTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<ArrowTutorialComponent>& type);

 private:
  void StartOn(GUITutorialController& overlay) override;
  GUITutorialArrow::Data _tutorialArrowData;
};

/// Completes at once, or with "hideOnClick" at a tap anywhere.
class TextTutorialComponent final : public OverlayTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<TextTutorialComponent>& type);

 private:
  void StartOn(GUITutorialController& overlay) override;
  GUITutorialText::Data _tutorialTextData;
};

// Waits for the callback given to the overlay along with the text box and has no setting here to
// complete at once.
class TextWithButtonCondition final : public OverlayTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<TextWithButtonCondition>& type);

 private:
  void StartOn(GUITutorialController& overlay) override;
  GUITutorialTextWithButton::Data _tutorialButtonData;
};

// Waits for the callback of the button. For a button with a text and an arrow around it, use
// ButtonWithTextTutorialComponent.
class ButtonTutorialComponent final : public OverlayTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<ButtonTutorialComponent>& type);

 private:
  void StartOn(GUITutorialController& overlay) override;
  GUITutorialButton::Data _tutorialButtonData;
};

// Waits for the click like ButtonTutorialComponent, but ties its callback to the current run,
// which is why it needs a Reset() of its own.
class ButtonWithCanvasTutorialComponent final : public OverlayTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<ButtonWithCanvasTutorialComponent>& type);
  void Reset() override;

 private:
  void StartOn(GUITutorialController& overlay) override;
  GUITutorialButtonWithCanvas::Data _tutorialButtonData;
  std::shared_ptr<Engine::Object> _run;  // lives while the step waits for the click
};

/// A lifted button, a text and an arrow. Only the button completes it.
class ButtonWithTextTutorialComponent final : public OverlayTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<ButtonWithTextTutorialComponent>& type);

 private:
  void StartOn(GUITutorialController& overlay) override;
  GUITutorialButton::Data _tutorialButtonData;
  GUITutorialText::Data _tutorialTextData;
  GUITutorialArrow::Data _tutorialArrowData;
};

// Passes its data on unchanged and waits for the overlay's callback.
class UIElementCondition final : public OverlayTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<UIElementCondition>& type);

 private:
  void StartOn(GUITutorialController& overlay) override;
  GUITutorialEnjinUIElement::Data _tutorialData;
};

// Completes at once unless DontAutoComplete is set in its data, so the highlight can stay up while
// later steps run.
class HighlightObjectCondition final : public OverlayTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<HighlightObjectCondition>& type);

 private:
  void StartOn(GUITutorialController& overlay) override;
  GUITutorialHighlightObject::Data _tutorialButtonData;
};

// Without "autoComplete" these three never complete by themselves.

class HideElementsTutorialComponent final : public OverlayTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<HideElementsTutorialComponent>& type);

 private:
  void StartOn(GUITutorialController& overlay) override;
  // All false by default: a step without settings hides nothing and does not complete by itself.
  bool _autoComplete = false, _hideArrow = false, _hideFullClickBackground = false, _hideText = false,
       _hideTextWithButton = false;
};

class BlackBackgroundActiveTutorialComponent final : public OverlayTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<BlackBackgroundActiveTutorialComponent>& type);

 private:
  void StartOn(GUITutorialController& overlay) override;
  // With both left at false the step removes the background and then stays open.
  bool _autoComplete = false, _show = false;
};

class BlockerActiveTutorialComponent final : public OverlayTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<BlockerActiveTutorialComponent>& type);

 private:
  void StartOn(GUITutorialController& overlay) override;
  bool _active = false, _autoComplete = false;
};

/// Completed while there is an overlay.
class TutorialUIReadyCondition final : public Engine::Object, public Veltrane::ITutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<TutorialUIReadyCondition>& type);
  void Start() override {}
  // Asked afresh at each call and not stored, so it turns false again if the overlay goes away.
  // Start() and Reset() have nothing to do for that reason.
  bool Completed() const override { return GUITutorialController::Instance() != nullptr; }
  void Reset() override {}
};

/// Opens a screen, in which the tutorial goes on.
class InstantiateViewTutorialComponent final : public Veltrane::BaseTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<InstantiateViewTutorialComponent>& type);
  // Overrides Start() directly because this step also works without an overlay, where the common
  // base would log an error and open nothing.
  void Start() override;

 private:
  Engine::Ref<Veltrane::UIScreen> _viewPrefab;
};

}  // namespace Zelkin
