#pragma once

#include "engine/ui/events/raycaster.h"

namespace Engine {

/// Lets pointers hit the graphics of the canvas on the same object. Without one they pass through.
class GraphicRaycaster : public Raycaster {
 public:
  static void Describe(TypeBuilder<GraphicRaycaster>& type) { type.Base<Raycaster>(); }
  void Raycast(const PointerData& pointer, std::vector<RaycastHit>& hits) override;
  Camera* EventCamera() const override;
};

}  // namespace Engine
