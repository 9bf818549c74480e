/*
 * Advances a skeleton by the frame's time and paints it in world space, without an extra factor.
 */
#include "engine/skeleton/skeleton_renderer.h"

#include "engine/frame/loop.h"
#include "engine/ui/canvas/material_paint.h"

namespace Engine {

void SkeletonRenderer::Describe(TypeBuilder<SkeletonRenderer>& type) {
  type.Base<Renderer>().Field("color", &SkeletonRenderer::Color).Field("material", &SkeletonRenderer::Material);
  Engine::Skeleton::AddFields(type, &SkeletonRenderer::Skeleton);
}

void SkeletonRenderer::OnUpdate() {
  Skeleton.Update(Time::Delta());
}

void SkeletonRenderer::OnPaint(Painter& painter) {
  // OnUpdate does not look at the colour, so a fully transparent skeleton keeps animating undrawn.
  if (Color.A > 0) Skeleton.Draw(painter, PaintOf(Color, Material.get()));
}

}  // namespace Engine
