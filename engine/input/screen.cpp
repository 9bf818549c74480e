/*
 * Asks the View for the size at each call, so no stored size can go stale, and passes the View's
 * resize event on as Changed. The safe area is the one measure kept here, as insets from the four
 * edges.
 */
#include "engine/input/screen.h"

#include "engine/draw/render/view.h"
#include "engine/frame/loop.h"
#include "engine/object/type.h"

namespace Engine {

void Describe(EnumBuilder<ScreenOrientation>& values) {
  using enum ScreenOrientation;
  values.Values<Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, AutoRotation>();
}

void Describe(EnumBuilder<DeviceOrientation>& values) {
  using enum DeviceOrientation;
  values.Values<Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, FaceUp, FaceDown>();
}

Screen::Screen() {
  View::Get().Resized += Method<&Screen::OnResized>(this);
}

Screen& Screen::Get() {
  return Loop::Current().Part<Screen>();
}

int Screen::Width() const {
  return View::Get().Width();
}
int Screen::Height() const {
  return View::Get().Height();
}

Rect Screen::SafeArea() const {
  const Vec2 size = Size();
  // Insets larger than a shrunken view give an empty area, not a negative one.
  return {_left, _bottom, std::max(size.X - _left - _right, 0.0f), std::max(size.Y - _bottom - _top, 0.0f)};
}

// The insets outlast a resize: in a view 1000 wide, an area from 50 with width 900 leaves 50 on
// the right, and at a width of 800 it becomes 700.
void Screen::SetSafeArea(Rect area) {
  if (area == SafeArea()) return;
  _left = area.X;
  _bottom = area.Y;
  _right = Size().X - area.X - area.Width;
  _top = Size().Y - area.Y - area.Height;
  Changed.Raise();
}

DeviceOrientation Screen::Held() const {
  // A square window counts as portrait.
  return Width() > Height() ? DeviceOrientation::LandscapeLeft : DeviceOrientation::Portrait;
}

}  // namespace Engine
