/*
 * Advances a skeleton by the frame's time and paints it on a canvas.
 */
#include "engine/skeleton/skeleton_graphic.h"

#include "engine/draw/render/painter.h"
#include "engine/frame/loop.h"

namespace Engine {

void SkeletonGraphic::Describe(TypeBuilder<SkeletonGraphic>& type) {
  Engine::Skeleton::AddFields(type.Base<Graphic>(), &SkeletonGraphic::Skeleton);
}

void SkeletonGraphic::OnUpdate() {
  Skeleton.Update(Time::Delta());
}

void SkeletonGraphic::OnPaint(Painter& painter) {
  // The factor 1 / 0.01 = 100 cancels the default scale, so 0.01 units per pixel become 1.
  if (Color.A > 0) Skeleton.Draw(painter, PaintWith(Color), 1 / SkeletonData::DefaultScale);
}

}  // namespace Engine
