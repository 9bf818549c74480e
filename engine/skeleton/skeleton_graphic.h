#pragma once

#include "engine/skeleton/skeleton.h"
#include "engine/ui/canvas/graphic.h"

namespace Engine {

/// A skeleton on a canvas, with its origin at the pivot. At the default scale a pixel of its atlas is one unit.
///
///   "SkeletonGraphic": { "skeleton": "skeletons/placeholder", "animation": "idle", "loop": true }
class SkeletonGraphic : public Graphic {
 public:
  static void Describe(TypeBuilder<SkeletonGraphic>& type);

  Engine::Skeleton Skeleton;

  void OnPaint(Painter& painter) override;

 private:
  void OnAwake() override { Skeleton.Initialize(); }
  void OnUpdate() override;
};

}  // namespace Engine
