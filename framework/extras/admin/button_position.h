#pragma once

#include "engine/object/type.h"

namespace Engine {
class RectTransform;
}

namespace Veltrane {

/// Row by row, from the top.
enum class ButtonPosition {
  TopLeft,
  TopCenter,
  TopRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  BottomLeft,
  BottomCenter,
  BottomRight
};
void Describe(Engine::EnumBuilder<ButtonPosition>& values);

class ButtonPositionExtensions {
 public:
  /// Throws std::out_of_range for a value that is no position.
  static void SetPivotAndAnchors(ButtonPosition position, Engine::RectTransform& rect);
};

}  // namespace Veltrane
