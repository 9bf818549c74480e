#pragma once

#include "engine/scene/designer_event.h"
#include "engine/ui/widgets/selectable.h"

namespace Engine {

/// "Button": { "click": "@/ShopPopup.OnClose" }
class Button : public Selectable, public IPointerClickHandler, public ISubmitHandler {
 public:
  static void Describe(TypeBuilder<Button>& type);

  /// A tap, or the Submit key while it is selected.
  DesignerEvent<> Clicked;
  /// Acts like a tap; does nothing unless it is active and interactable.
  void Press();

  void OnPointerClick(PointerData& event) override;
  void OnSubmit(EventData& event) override;
};

/// On or off: "Toggle": { "on": true, "mark": "@Mark", "changed": "@/Settings.SetMusic" }
///
/// A knob slides between the left and the right end of its parent.
class Toggle : public Selectable, public IPointerClickHandler, public ISubmitHandler {
 public:
  static void Describe(TypeBuilder<Toggle>& type);

  bool IsOn() const { return _isOn; }
  /// Raises Changed if the value changes.
  void SetOn(bool isOn);
  void SetOnQuietly(bool isOn);
  DesignerEvent<bool> Changed;

  void OnPointerClick(PointerData& event) override;
  void OnSubmit(EventData& event) override;

 protected:
  void OnEnable() override;

 private:
  void AfterRead();
  void PlaceKnob(float place);
  Routine SlideKnob(float from);

  bool _isOn = false;
  Ref<SceneObject> _mark;     // shown while it is on
  Ref<SceneObject> _offMark;  // and this one while it is off
  Ref<Engine::RectTransform> _knob;
  Routine _sliding;
};

}  // namespace Engine
