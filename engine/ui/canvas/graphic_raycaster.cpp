/*
 * Passes the pointer's position to the stage for the canvas on the same object and marks the hits
 * it adds as its own.
 */
#include "engine/ui/canvas/graphic_raycaster.h"

#include "engine/ui/canvas/stage.h"

namespace Engine {

void GraphicRaycaster::Raycast(const PointerData& pointer, std::vector<RaycastHit>& hits) {
  const auto* canvas = Host().GetComponent<Canvas>();
  const std::size_t before = hits.size();
  if (canvas && canvas->IsActiveAndEnabled()) Stage::Get().Raycast(*canvas, pointer.Position, hits);
  // Earlier hits belong to other callers of the list and keep their Source.
  for (std::size_t at = before; at < hits.size(); ++at) hits[at].Source = this;
}

Camera* GraphicRaycaster::EventCamera() const {
  const auto* canvas = Host().GetComponent<Canvas>();
  return canvas ? canvas->ShownBy() : nullptr;
}

}  // namespace Engine
