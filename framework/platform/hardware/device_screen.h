#pragma once

#include "engine/math/vector.h"

namespace Veltrane {

/// The screen in pixels. Throws std::logic_error where the engine reports nonsense, which would spoil every layout.
class DeviceScreen {
 public:
  static Engine::Vec2 Size() { return RuntimeScreenSize(); }
  static Engine::Vec2 RuntimeScreenSize();
  static Engine::Rect SafeArea();
  static Engine::Rect Rect();

  /// Returns its argument, unless that is all zero or holds a NaN.
  static Engine::Vec2 Validate(Engine::Vec2 size);
  static Engine::Rect Validate(Engine::Rect area);
};

}  // namespace Veltrane
