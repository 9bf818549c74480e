/*
 * Lays its rectangle over the screen's safe area, one axis at a time, in the parent's units, with
 * only the width capped.
 */
#include "framework/ui/layout/upright_column.h"

#include "engine/input/screen.h"

namespace Veltrane {

void UprightColumn::Describe(Engine::TypeBuilder<UprightColumn>& type) {
  type.Base<Engine::LayoutController>().Field("maxWidth", &UprightColumn::_maxWidth);
}

void UprightColumn::OnAwake() {
  Engine::Screen::Get().Changed += Engine::Method<&UprightColumn::Changed>(this);
}

void UprightColumn::Arrange(Engine::Axis axis) {
  const Engine::RectTransform* parent = RectTransform().ParentRect();
  if (!parent) return;
  const Engine::Screen& screen = Engine::Screen::Get();
  const Engine::Rect safe = screen.SafeArea();
  // A parent 1200 wide on a screen of 2400 pixels gives 0.5. A safe area from 300 to 2300 then
  // becomes a span from 150, 1000 long.
  const float unitsPerPixel = Along(parent->Size(), axis) / Along(screen.Size(), axis);
  const float room = Along(safe.Size(), axis) * unitsPerPixel;
  const float length = axis == Engine::Axis::Horizontal ? std::min(room, _maxWidth) : room;
  RectTransform().SetSpan(axis, Along(safe.Center(), axis) * unitsPerPixel - length / 2, length);
}

}  // namespace Veltrane
