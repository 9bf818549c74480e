/*
 * Sets the local z of the root's screens and tagged children in sibling order; other children are
 * skipped and use up no step.
 */
#include "framework/ui/screens/canvas_extruder.h"

#include "framework/data/scene/transform_extension.h"
#include "framework/ui/screens/ui_screen.h"

namespace Veltrane {

void CanvasExtruder::ExtrudeCanvasUIScreens(Engine::SceneObject& root) {
  if (!Enabled) return;
  // At a distance of 500 the children get 0, -500, -1000; with ApplyToFirstScreen, -500, -1000,
  // -1500.
  int z = ApplyToFirstScreen ? -ZDistanceBetween3DElements : 0;
  for (const auto& child : root.Transform().Children()) {
    if (!child->Host().GetComponent<UIScreen>() && !child->Host().GetComponent<UI3DTag>()) continue;
    TransformExtension::SetLocalPositionZ(*child, static_cast<float>(z));
    z -= ZDistanceBetween3DElements;
  }
}

}  // namespace Veltrane
