/*
 * Turns the frame's touches, or the mouse when there are none, into fingers placed on a board, and
 * supplies the geometry for judging them. Positions go from the screen into the board's plane and
 * from there to the world, so they can be compared with the world positions of letters.
 */
#include "game/ui/tracing/tracing_finger.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/input/input.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/standalone_input_module.h"
#include "engine/ui/layout/rect_transform.h"

namespace Zelkin {

std::vector<TracingFinger> TracingFinger::All(const Engine::RectTransform& board) {
  std::vector<TracingFinger> fingers;
  const auto add = [&](int id, Engine::Vec2 position, bool isPressed, bool isLifted) {
    const auto local = Engine::ScreenToLocal(board, position);
    // A position that cannot be mapped onto the board yields no finger at all, so the list may be
    // shorter than the touches.
    if (local) fingers.push_back({id, board.ToWorld(*local).Flat(), isPressed, isLifted});
  };
  const Engine::Input& input = Engine::Input::Get();
  for (const Engine::Touch& touch : input.Touches()) {
    using enum Engine::TouchPhase;
    add(touch.Finger, touch.Position, touch.Phase == Began, touch.Phase == Ended);
  }
  // The first finger acts as the mouse, too.
  if (input.Touches().empty() && (input.MouseHeld() || input.MouseReleased())) {
    add(Engine::StandaloneInputModule::kMouseLeftId, input.MousePosition(), input.MousePressed(),
        input.MouseReleased());
  }
  return fingers;
}

float Bearing(Engine::Vec2 from, Engine::Vec2 to) {
  // X comes before Y here, which puts zero at straight up and makes angles grow clockwise. A point
  // directly to the left gives -90, returned as 270.
  const float angle = std::atan2(to.X - from.X, to.Y - from.Y) * 180 / std::numbers::pi_v<float>;
  return angle < 0 ? angle + 360 : angle;
}

int NearestLetter(Engine::Vec2 finger, Engine::Vec2 first, Engine::Vec2 second) {
  const Engine::Vec2 step = second - first;
  // Projects the finger onto the line, measured in steps between letters. With letters at (0, 0)
  // and (2, 0), a finger at (4.6, 1) gives 9.2 / 4 = 2.3, so index 2. Before the first letter the
  // result stays 0, but nothing limits it at the far end. The two letters must not coincide, as
  // their squared distance is the divisor.
  return std::max(0, static_cast<int>(std::lround(Dot(finger - first, step) / Dot(step, step))));
}

}  // namespace Zelkin
