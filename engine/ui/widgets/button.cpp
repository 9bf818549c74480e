/*
 * Implements a push button and an on/off switch, both reacting to left clicks and to Submit.
 * Button funnels both into Press. Toggle applies its state in SetOnQuietly, which puts marks and
 * knob straight into their final state; SetOn builds on that by sliding the knob and raising
 * Changed.
 */
#include "engine/ui/widgets/button.h"

#include "engine/frame/loop.h"

namespace Engine {

// ---------------------------------------------------------------- Button

void Button::Describe(TypeBuilder<Button>& type) {
  type.Base<Selectable>().Field("click", &Button::Clicked).Operation("Press", &Button::Press);
}

void Button::Press() {
  if (Host().IsActive() && IsInteractable()) Clicked.Raise();
}

void Button::OnPointerClick(PointerData& event) {
  if (event.Button == PointerButton::Left) Press();
}

void Button::OnSubmit(EventData&) {
  Press();
}

// ---------------------------------------------------------------- Toggle

void Toggle::Describe(TypeBuilder<Toggle>& type) {
  type.Base<Selectable>()
      .Field("on", &Toggle::_isOn)
      .Field("mark", &Toggle::_mark)
      .Field("offMark", &Toggle::_offMark)
      .Field("knob", &Toggle::_knob)
      .Field("changed", &Toggle::Changed)
      .Operation("SetOn", &Toggle::SetOn)
      .AfterRead(&Toggle::AfterRead);
}

void Toggle::AfterRead() {
  // While it is inactive nothing is shown, and OnEnable applies the value later.
  if (IsActiveAndEnabled()) SetOnQuietly(_isOn);  // set by an animation
}

void Toggle::OnEnable() {
  Selectable::OnEnable();
  SetOnQuietly(_isOn);
}

void Toggle::SetOnQuietly(bool isOn) {
  _isOn = isOn;
  if (_mark) _mark->SetActive(isOn);
  if (_offMark) _offMark->SetActive(!isOn);
  // A slide still running would go on moving the knob after it is placed.
  StopCoroutine(_sliding);
  PlaceKnob(isOn ? 1 : 0);
}

void Toggle::PlaceKnob(float place) {
  if (!_knob) return;
  // Both anchors get the same X, so the knob stays at its end when the parent is resized.
  _knob->SetAnchors({place, _knob->AnchorMin().Y}, {place, _knob->AnchorMax().Y});
  _knob->SetAnchoredPosition({0, _knob->AnchoredPosition().Y});
}

Routine Toggle::SlideKnob(float from) {
  constexpr float kDuration = 0.15f;
  for (float time = 0; time < kDuration; time += Time::UnscaledDelta()) {
    const float left = 1 - time / kDuration;
    // Slows down towards the end: switching on from 0, at half time left * left is 0.25 and the
    // knob is already at 0.75.
    PlaceKnob(Lerp(_isOn ? 1.0f : 0.0f, from, left * left));
    co_yield Routine::NextFrame{};
  }
  // The loop stops short of the exact end.
  PlaceKnob(_isOn ? 1 : 0);
}

void Toggle::SetOn(bool isOn) {
  if (isOn == _isOn) return;
  // Read before SetOnQuietly moves the knob, so that a change in mid-slide continues from where it
  // is.
  const float from = _knob ? _knob->AnchorMin().X : 0;
  SetOnQuietly(isOn);
  if (_knob) _sliding = StartCoroutine(SlideKnob(from));
  Changed.Raise(isOn);
}

void Toggle::OnPointerClick(PointerData& event) {
  if (event.Button == PointerButton::Left && IsInteractable()) SetOn(!_isOn);
}

void Toggle::OnSubmit(EventData&) {
  if (IsInteractable()) SetOn(!_isOn);
}

}  // namespace Engine
