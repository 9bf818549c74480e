#pragma once

#include <memory>

#include "engine/draw/sprite.h"
#include "engine/ui/canvas/graphic.h"
#include "engine/ui/events/event_handlers.h"

namespace Engine {

/// Base class of controls: they can be disabled, and they show when they are pressed.
///
///   "Button": { "graphic": "@Face", "pressedColor": "#DDD", "pressedScale": 0.95 }
///
/// Colours and the pressed sprite apply to "graphic", by default the one on the same object. The pressed scale applies to
/// the face, or else to the graphic if that is a child, so that the control's own scale is free for animations. A control
/// that is not interactable turns grey with everything on it but texts, lines and trails.
class Selectable : public UiComponent,
                   public IPointerDownHandler,
                   public IPointerUpHandler,
                   public IPointerEnterHandler,
                   public IPointerExitHandler,
                   public ISelectHandler {
 public:
  static void Describe(TypeBuilder<Selectable>& type);

  std::shared_ptr<Sprite> PressedSprite;

  /// Its own flag, regardless of groups.
  bool Interactable() const { return _interactable; }
  void SetInteractable(bool interactable);
  /// Its own flag, and that of every enclosing CanvasGroup.
  bool IsInteractable() const;

  /// The graphic that shows its state.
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
  float _pressedScale = 1;

  bool _interactable = true;
  bool _isPressed = false, _isOver = false;
  std::shared_ptr<Sprite> _normalSprite;  // saved while the pressed one is shown
  float _shownScale = 1;
  bool _isGrey = false;
  Routine _easing;
};

}  // namespace Engine
