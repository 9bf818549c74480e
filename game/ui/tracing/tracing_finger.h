#pragma once

#include <vector>

#include "engine/math/vector.h"

namespace Engine {
class RectTransform;
}

namespace Zelkin {

/// A finger on the screen, or the mouse with its button down, as of this frame. It is known by its number, so that no
/// other finger disturbs it.
struct TracingFinger {
  /// In the order in which they came down. One that was lifted in this frame is still among them.
  static std::vector<TracingFinger> All(const Engine::RectTransform& board);

  int Id = 0;
  Engine::Vec2 Position;                     // in the world, on the board
  bool IsPressed = false, IsLifted = false;  // in this frame
};

/// Degrees clockwise from straight up, from 0 to 360.
float Bearing(Engine::Vec2 from, Engine::Vec2 to);
/// On a straight line of evenly spaced letters, which begins with these two: the index of the one nearest to the finger.
int NearestLetter(Engine::Vec2 finger, Engine::Vec2 first, Engine::Vec2 second);

}  // namespace Zelkin
