#include "framework/platform/hardware/device_screen.h"

#include <cmath>
#include <stdexcept>

#include "engine/input/screen.h"
#include "engine/object/text.h"

namespace Veltrane {

Engine::Vec2 DeviceScreen::RuntimeScreenSize() {
  return Validate(Engine::Screen::Get().Size());
}

Engine::Rect DeviceScreen::SafeArea() {
  return Validate(Engine::Screen::Get().SafeArea());
}

Engine::Rect DeviceScreen::Rect() {
  return Validate(Engine::Rect::FromCorners({}, RuntimeScreenSize()));
}

Engine::Vec2 DeviceScreen::Validate(Engine::Vec2 size) {
  if (size.X * size.X + size.Y * size.Y >= 1e-10f) return size;  // false for a NaN
  throw std::logic_error(Engine::Format("Invalid screen data ({0},{1})", size.X, size.Y));
}

Engine::Rect DeviceScreen::Validate(Engine::Rect area) {
  const float extent = std::abs(area.X) + std::abs(area.Y) + std::abs(area.Width) + std::abs(area.Height);
  if (extent > 0) return area;  // false for a NaN
  throw std::logic_error(
      Engine::Format("Invalid screen data ({0},{1}, {2},{3})", area.X, area.Y, area.Width, area.Height));
}

}  // namespace Veltrane
