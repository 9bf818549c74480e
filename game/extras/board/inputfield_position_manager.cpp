/*
 * Connects a text field with the on-screen keyboard and lifts the panel when the keys would cover
 * the field. A tap starts this and the keyboard's done key ends it. Separately, it fits a row to
 * the width inside a vertical layout.
 */
#include "game/extras/board/inputfield_position_manager.h"

#include "engine/ui/layout/layout_group.h"
#include "engine/ui/widgets/input_field.h"
#include "game/board/keyboard/text_keyboard.h"

namespace Zelkin::Keyboard {

void InputfieldPositionManager::Describe(Engine::TypeBuilder<InputfieldPositionManager>& type) {
  type.Base<UiComponent>()
      .Field("keyboard", &InputfieldPositionManager::_keyboard)
      .Field("panel", &InputfieldPositionManager::_panel)
      .Field("inputField", &InputfieldPositionManager::_inputField);
}

void InputfieldPositionManager::OnPointerClick(Engine::PointerData&) {
  _keyboard->ActiveInputField = _inputField;
  // Removed before it is added, so tapping twice before "done" leaves one subscription.
  _keyboard->OnClickDoneKey -= Engine::Method<&InputfieldPositionManager::OnDone>(this);
  _keyboard->OnClickDoneKey += Engine::Method<&InputfieldPositionManager::OnDone>(this);
  // A keyboard 600 high and a field at 250 lift the panel to 350; a field at 700 gives -100, and
  // the panel is left alone.
  const float covered = _keyboard->GetHeight() - _inputField->RectTransform().AnchoredPosition().Y;
  if (covered > 0) LiftPanel(covered);
}

void InputfieldPositionManager::OnDone() {
  _keyboard->ActiveInputField = nullptr;
  // The old height is not remembered: the panel is expected to rest at 0.
  LiftPanel(0);
}

void InputfieldPositionManager::LiftPanel(float height) {
  _panel->SetAnchoredPosition({_panel->AnchoredPosition().X, height});
}

void ForceUpdateChildWidth::OnResized() {
  const Engine::RectTransform* parent = RectTransform().ParentRect();
  const auto* layout = parent ? parent->Host().GetComponentInParent<Engine::VerticalLayout>() : nullptr;
  if (!layout) return;
  RectTransform().SetPivot({0, 1});
  // A parent 400 wide with paddings of 20 and 30 gives 350. The row's own width plays no part, so
  // running again gives the same result.
  RectTransform().SetSize(Engine::Axis::Horizontal,
                          parent->Width() - static_cast<float>(layout->Padding().Left + layout->Padding().Right));
}

}  // namespace Zelkin::Keyboard
