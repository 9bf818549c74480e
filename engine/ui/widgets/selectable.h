#pragma once

#include <memory>

#include "engine/draw/sprite.h"
#include "engine/ui/events/event_handlers.h"
#include "engine/ui/graphics/graphic.h"

namespace Engine {

/// What all controls have in common: they can be switched off, and they show when they are touched.
///
///   "Button": { "graphic": "@Face", "pressedColor": "#DDD", "pressedScale": 0.95 }
///
/// The graphic, which takes the colours and sprites, is the one on the same object unless another is named. What
/// shrinks is the face, or else the graphic where that is a child: the scale of the control itself belongs to those who
/// move it. A control that is switched off turns grey with all that is on it.
class Selectable : public UiComponent,
                   public IPointerDownHandler,
                   public IPointerUpHandler,
                   public IPointerEnterHandler,
                   public IPointerExitHandler,
                   public ISelectHandler {
 public:
  static void Describe(TypeBuilder<Selectable>& type);

  /// Its own switch.
  bool Interactable() const { return _interactable; }
  void SetInteractable(bool interactable);
  /// Whether it reacts now: it does not while a group around it is switched off.
  bool IsInteractable() const;

  /// What shows its state.
  Engine::Graphic* Graphic() const;
  bool IsPressed() const { return _isPressed && _isOver; }

  void OnPointerDown(PointerData& event) override;
  void OnPointerUp(PointerData& event) override;
  void OnPointerEnter(PointerData& event) override;
  void OnPointerExit(PointerData& event) override;
  void OnSelect(EventData&) override {}

 protected:
  void OnEnable() override;
  void OnDisable() override;

  bool _turnsGrey = true;

 private:
  Engine::RectTransform* Face() const;
  void ShowState(bool atOnce);
  Routine Ease(Engine::Color tint, float scale);
  void Show(Engine::Color tint, float scale);

  Ref<Engine::Graphic> _graphic;
  Ref<Engine::RectTransform> _face;
  Engine::Color _pressedColor{0.85f, 0.85f, 0.85f, 1}, _disabledColor;
  std::shared_ptr<Sprite> _pressedSprite, _disabledSprite;
  float _pressedScale = 1;

  bool _interactable = true;
  bool _isPressed = false, _isOver = false;
  std::shared_ptr<Sprite> _normalSprite;  // while another one is shown
  float _shownScale = 1;
  bool _isGrey = false;
  Routine _easing;
};

}  // namespace Engine
