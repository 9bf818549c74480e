#pragma once

#include "engine/motion/tween.h"
#include "engine/scene/scene_object.h"

namespace Zelkin {

/// A tile of which a copy flies into the word panel or the crossword when its word is found.
class FlyingTile : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<FlyingTile>& type) { type.Base<Component>(); }

  static constexpr float kFlightTime = 0.6f, kBetweenFlights = 0.05f;

  /// What flies is last in its screen: drawn over the board, and under a screen that opens meanwhile.
  static Engine::Transform& FlightLayer(const Engine::Component& component);
  /// A copy there; it has this tile's place and size.
  FlyingTile& TakeOff() const;
  /// Called on the copy. The letters of a word leave one after another, by their index. Returns the move.
  Engine::Tween FlyTo(Engine::Vec3 target, float endScale, std::size_t index);

  /// Where its letter is in the world.
  virtual Engine::Vec3 LetterPosition() const = 0;
  /// Called on the copy, so that its background is drawn over the board.
  virtual void ChangeLayerOfBg(int layer) = 0;
  /// Called on the copy of a bonus word's tile, of which only the letter flies.
  virtual void HideBackground() {}
};

}  // namespace Zelkin
