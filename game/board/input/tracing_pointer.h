#pragma once

#include <optional>

#include "engine/math/vector.h"

namespace Engine {
class RectTransform;
}

namespace Zelkin {

/// The finger, or the mouse, that traces a word across a grid of letters; for boards that poll once a frame.
class TracingPointer {
 public:
  enum class Phase {
    Held,
    Paused,  // a second finger is down
    Lifted,  // in this frame: the word is submitted
    Lost     // it went beside another finger, or unseen: the word is dropped
  };

  /// Follows the primary pointer from now on.
  void Begin();
  Phase Poll() const;

  /// Where the primary pointer is in the world; null while it is over nothing. It is known in the frame of the release
  /// too, in which a quick finger makes its last move.
  static std::optional<Engine::Vec3> Position(const Engine::RectTransform& board);
  /// Degrees clockwise from straight up, from 0 to 360.
  static float Bearing(Engine::Vec2 from, Engine::Vec2 to);
  /// Where a drag ends on a straight line of evenly spaced letters, which begins with these two: the index of the letter
  /// that is nearest to the finger.
  static int NearestLetter(Engine::Vec2 finger, Engine::Vec2 first, Engine::Vec2 second);

 private:
  bool IsDown() const;

  int _pointerId = 0;
};

}  // namespace Zelkin
