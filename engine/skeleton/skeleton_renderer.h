#pragma once

#include "engine/skeleton/skeleton.h"
#include "engine/ui/canvas/graphic.h"
#include "engine/ui/canvas/stage.h"

namespace Engine {

/// A skeleton in world space, sized by its data's scale, with its origin at the object's position.
class SkeletonRenderer : public Renderer {
 public:
  static void Describe(TypeBuilder<SkeletonRenderer>& type);

  Engine::Skeleton Skeleton;
  Engine::Color Color;
  std::shared_ptr<Engine::Material> Material;

  void OnPaint(Painter& painter) override;

 private:
  void OnAwake() override { Skeleton.Initialize(); }
  void OnUpdate() override;
};

}  // namespace Engine
