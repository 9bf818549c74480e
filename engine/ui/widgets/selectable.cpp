/*
 * Turns pointer events into a pressed state and shows it, together with the interactable flag,
 * through sprite, tint, scale and greying. The handlers change flags and leave the look to
 * ShowState, which works it out afresh from those flags. Presses show at once, while releases ease
 * back in a coroutine that calls Show each frame. What was last applied is remembered, so that it
 * can be undone or continued from.
 */
#include "engine/ui/widgets/selectable.h"

#include "engine/frame/loop.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/event_system.h"
#include "engine/ui/graphics/image.h"

namespace Engine {

void Selectable::Describe(TypeBuilder<Selectable>& type) {
  type.Base<UiComponent>()
      .Field("interactable", &Selectable::_interactable)
      .Field("graphic", &Selectable::_graphic)
      .Field("face", &Selectable::_face)
      .Field("pressedColor", &Selectable::_pressedColor)
      .Field("disabledColor", &Selectable::_disabledColor)
      .Field("turnsGrey", &Selectable::_turnsGrey)
      .Field("pressedSprite", &Selectable::PressedSprite)
      .Field("pressedScale", &Selectable::_pressedScale)
      .Operation("SetInteractable", &Selectable::SetInteractable);
}

void Selectable::SetInteractable(bool interactable) {
  if (std::exchange(_interactable, interactable) == interactable) return;
  // Dropping the press makes the pointer up that follows do nothing. An inactive control only
  // stores the flag, as OnEnable shows the state later.
  if (!interactable) _isPressed = false;
  if (IsActiveAndEnabled()) ShowState(false);
}

bool Selectable::IsInteractable() const {
  return _interactable && IsEnabled() && CanvasGroup::AllowsInteraction(Host());
}

Graphic* Selectable::Graphic() const {
  return _graphic ? _graphic.Get() : Host().GetComponent<Engine::Graphic>();
}

void Selectable::OnEnable() {
  ShowState(true);
}

void Selectable::OnDisable() {
  _isPressed = _isOver = false;
  ShowState(true);
}

// ---------------------------------------------------------------- touched

void Selectable::OnPointerDown(PointerData& event) {
  if (event.Button != PointerButton::Left || !IsInteractable()) return;
  // Both flags are needed for IsPressed, so this does not depend on an enter event having come
  // first.
  _isPressed = _isOver = true;
  ShowState(true);  // feedback in the same frame
  // Last, since a selection handler may disable this
  if (EventSystem* events = EventSystem::Current()) events->SetSelected(&Host(), event);
}

void Selectable::OnPointerUp(PointerData& event) {
  if (event.Button != PointerButton::Left || !std::exchange(_isPressed, false)) return;
  ShowState(false);
}

void Selectable::OnPointerEnter(PointerData&) {
  _isOver = true;
  if (_isPressed) ShowState(true);
}

// The press itself is kept, so that sliding back onto the control shows it pressed again.
void Selectable::OnPointerExit(PointerData&) {
  _isOver = false;
  if (_isPressed) ShowState(false);
}

// ---------------------------------------------------------------- shown

RectTransform* Selectable::Face() const {
  if (_face) return _face.Get();
  const Engine::Graphic* graphic = Graphic();
  // Null when the graphic is on this very object, in which case the pressed scale is applied to
  // nothing.
  return graphic && &graphic->Host() != &Host() ? &graphic->RectTransform() : nullptr;
}

void Selectable::ShowState(bool atOnce) {
  const std::shared_ptr<Sprite> other = IsPressed() ? PressedSprite : nullptr;
  auto* image = dynamic_cast<Image*>(Graphic());
  if (image && other) {
    // Saved only once: ShowState can run again during a press, when the image already holds the
    // pressed sprite.
    if (!_normalSprite) _normalSprite = image->Sprite;
    image->Sprite = other;
  } else if (image && _normalSprite) {
    image->Sprite = std::exchange(_normalSprite, nullptr);
  }
  const bool isGrey = !_interactable && _turnsGrey;
  if (std::exchange(_isGrey, isGrey) != isGrey) {
    for (Engine::Graphic* graphic : Host().GetComponentsInChildren<Engine::Graphic>(true)) graphic->IsGreyed = isGrey;
  }
  // The disabled colour follows the control's own flag, not its groups. A pressed sprite replaces
  // the pressed colour rather than being tinted by it.
  const Color tint = !_interactable ? _disabledColor : IsPressed() && !other ? _pressedColor : Color();
  const float scale = IsPressed() ? _pressedScale : 1;
  // An ease still running would overwrite the new look in a later frame.
  StopCoroutine(_easing);
  if (atOnce) {
    Show(tint, scale);
  } else {
    _easing = StartCoroutine(Ease(tint, scale));
  }
}

void Selectable::Show(Color tint, float scale) {
  if (Engine::Graphic* graphic = Graphic()) graphic->Tint = tint;
  const float former = std::exchange(_shownScale, scale);
  if (former == scale) return;
  // Scaled by the ratio instead of set, so that a scale from elsewhere survives: 1 to 0.95
  // multiplies by 0.95, and the way back divides by it.
  if (Engine::RectTransform* face = Face()) face->SetLocalScale(face->LocalScale() * (scale / former));
}

// Starts from what is shown now, so an interrupted ease continues without a jump. It is fast first
// and slow at the end: at half the time, left is 0.5 and 1 - 0.25 = 0.75 of the way is done.
Routine Selectable::Ease(Color tint, float scale) {
  constexpr float kDuration = 0.12f;
  const Color from = Graphic() ? Graphic()->Tint : Color();
  const float fromScale = _shownScale;
  for (float time = 0; time < kDuration; time += Time::UnscaledDelta()) {
    const float left = 1 - time / kDuration;
    Show(Lerp(from, tint, 1 - left * left), Lerp(fromScale, scale, 1 - left * left));
    co_yield Routine::NextFrame{};
  }
  // The loop ends before the full share is reached, so the exact target is set here.
  Show(tint, scale);
}

}  // namespace Engine
