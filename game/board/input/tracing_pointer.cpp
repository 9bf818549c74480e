/*
 * Follows one finger or the mouse through a traced word by polling. Begin stores the id of the
 * pointer that is primary at that moment, and Poll holds the current touches and buttons against
 * it, so Begin has to come first. Position instead asks for whichever pointer is primary now.
 */
#include "game/board/input/tracing_pointer.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/input/input.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/event_data.h"
#include "engine/ui/layout/rect_transform.h"
#include "game/board/input/my_standalone_input_module.h"

namespace Zelkin {

void TracingPointer::Begin() {
  _pointerId = MyStandaloneInputModule::PrimaryPointerId();
}

TracingPointer::Phase TracingPointer::Poll() const {
  const Engine::Input& input = Engine::Input::Get();
  if (input.Touches().size() > 1) return IsDown() ? Phase::Paused : Phase::Lost;
  if (input.MouseReleased()) return Phase::Lifted;
  // A press in this very frame gives Lost even though the pointer is down.
  return IsDown() && !input.MousePressed() ? Phase::Held : Phase::Lost;
}

bool TracingPointer::IsDown() const {
  if (_pointerId < 0) return Engine::Input::Get().MouseHeld();
  return std::ranges::any_of(Engine::Input::Get().Touches(), [this](const Engine::Touch& touch) {
    return touch.Finger == _pointerId && touch.Phase < Engine::TouchPhase::Ended;
  });
}

std::optional<Engine::Vec3> TracingPointer::Position(const Engine::RectTransform& board) {
  if (const Engine::Input& input = Engine::Input::Get(); input.MouseReleased()) {
    // The input module has forgotten a finger that was lifted.
    const auto local = Engine::ScreenToLocal(board, input.MousePosition());
    return local ? std::optional(board.ToWorld(*local)) : std::nullopt;
  }
  const Engine::PointerData* pointer = MyStandaloneInputModule::GetLastFingerPointerEventData();
  return pointer && pointer->Hit.Object ? std::optional(pointer->Hit.WorldPosition) : std::nullopt;
}

float TracingPointer::Bearing(Engine::Vec2 from, Engine::Vec2 to) {
  // With x as the first argument zero is straight up: (1, 0) gives 90, and (-1, 0) gives -90,
  // which becomes 270.
  const float angle = std::atan2(to.X - from.X, to.Y - from.Y) * 180 / std::numbers::pi_v<float>;
  return angle < 0 ? angle + 360 : angle;
}

int TracingPointer::NearestLetter(Engine::Vec2 finger, Engine::Vec2 first, Engine::Vec2 second) {
  const Engine::Vec2 step = second - first;
  // Projects the finger onto the line. With letters at (0, 0) and (10, 0), a finger at (26, 4)
  // gives 260 / 100 = 2.6, so index 3. A finger behind the first letter gives 0, but nothing
  // limits the index at the far end. The two letters must not share a position.
  return std::max(0, static_cast<int>(std::lround(Dot(finger - first, step) / Dot(step, step))));
}

}  // namespace Zelkin
