#pragma once

#include <memory>

#include "engine/draw/sprite.h"
#include "engine/ui/canvas/stage.h"

namespace Engine {

/// A sprite in world space, sized by its pixels per unit, with its pivot at the object's position.
class SpriteRenderer : public Renderer {
 public:
  static void Describe(TypeBuilder<SpriteRenderer>& type);

  std::shared_ptr<Engine::Sprite> Sprite;
  Engine::Color Color;
  bool FlipsX = false, FlipsY = false;

  void OnPaint(Painter& painter) override;
};

}  // namespace Engine
