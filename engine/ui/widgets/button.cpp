#include "engine/ui/widgets/button.h"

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

void Button::OnSubmit(EventData&) { Press(); }

// ---------------------------------------------------------------- Toggle

void Toggle::Describe(TypeBuilder<Toggle>& type) {
  type.Base<Selectable>()
      .Field("on", &Toggle::_isOn)
      .Field("mark", &Toggle::_mark)
      .Field("offMark", &Toggle::_offMark)
      .Field("changed", &Toggle::Changed)
      .Operation("SetOn", &Toggle::SetOn);
}

void Toggle::OnEnable() {
  Selectable::OnEnable();
  SetOnQuietly(_isOn);
}

void Toggle::SetOnQuietly(bool isOn) {
  _isOn = isOn;
  if (_mark) _mark->SetActive(isOn);
  if (_offMark) _offMark->SetActive(!isOn);
}

void Toggle::SetOn(bool isOn) {
  if (isOn == _isOn) return;
  SetOnQuietly(isOn);
  Changed.Raise(isOn);
}

void Toggle::OnPointerClick(PointerData& event) {
  if (event.Button == PointerButton::Left && IsInteractable()) SetOn(!_isOn);
}

void Toggle::OnSubmit(EventData&) {
  if (IsInteractable()) SetOn(!_isOn);
}

}  // namespace Engine
