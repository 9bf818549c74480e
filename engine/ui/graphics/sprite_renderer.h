#pragma once

#include <memory>

#include "engine/draw/sprite.h"
#include "engine/ui/canvas/stage.h"

namespace Engine {

/// A sprite in the world, as large as its pixels per unit say. Its pivot lies at the object's place.
class SpriteRenderer : public Renderer {
 public:
  static void Describe(TypeBuilder<SpriteRenderer>& type);

  std::shared_ptr<Engine::Sprite> Sprite;
  Engine::Color Color;
  bool FlipsX = false, FlipsY = false;

  void OnPaint(Painter& painter) override;
};

}  // namespace Engine
