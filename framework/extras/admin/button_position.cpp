/*
 * Places a UI rectangle at one of nine spots by computing its pivot and anchors from the numeric
 * value of the position.
 */
#include "framework/extras/admin/button_position.h"

#include "framework/data/scene/ui_rect_extensions.h"

namespace Veltrane {

void Describe(Engine::EnumBuilder<ButtonPosition>& values) {
  using enum ButtonPosition;
  values.Values<TopLeft, TopCenter, TopRight, MiddleLeft, MiddleCenter, MiddleRight, BottomLeft, BottomCenter,
                BottomRight>();
}

void ButtonPositionExtensions::SetPivotAndAnchors(ButtonPosition position, Engine::RectTransform& rect) {
  // Keeps integers cast to the enum from producing points outside the range 0 to 1.
  if (position < ButtonPosition::TopLeft || position > ButtonPosition::BottomRight) {
    throw std::out_of_range("There is no button position " + Engine::ToText(position));
  }
  // MiddleRight is 5, which gives row 1 and column 2, so x = 2 / 2 = 1 and y = 1 - 1 / 2 = 0.5.
  // Rows count from the top while y grows upwards, hence the subtraction. Reordering the enum
  // would break this.
  const auto [row, column] = std::div(static_cast<int>(position), 3);
  UiRectExtensions::SetPivotAndAnchors(rect, {static_cast<float>(column) / 2, 1 - static_cast<float>(row) / 2});
}

}  // namespace Veltrane
