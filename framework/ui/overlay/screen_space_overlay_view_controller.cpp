#include "framework/ui/overlay/screen_space_overlay_view_controller.h"

#include "engine/scene/scene.h"
#include "engine/ui/canvas/canvas.h"

namespace Veltrane {

void ScreenSpaceOverlayViewController::Describe(Engine::TypeBuilder<ScreenSpaceOverlayViewController>& type) {
  type.Base<Engine::Component>();
}

void ScreenSpaceOverlayViewController::Show() {
  // Taken from the views that are showing: a counter would drift when they close out of order or with their scene.
  int sortingOrder = 100;
  for (const auto* other : Engine::Scenes::Get().FindComponents<ScreenSpaceOverlayViewController>()) {
    const auto* canvas = other->Host().GetComponent<Engine::Canvas>();
    if (other != this && canvas) sortingOrder = std::max(sortingOrder, canvas->SortingOrder + 1);
  }
  Engine::Canvas& canvas = Host().GetOrAddComponent<Engine::Canvas>();
  canvas.SetMode(Engine::RenderMode::Overlay);
  canvas.SortingOrder = sortingOrder;
  Host().SetActive(true);
}

void ScreenSpaceOverlayViewController::Hide() {
  Host().SetActive(false);
}

void ScreenSpaceOverlayViewController::Remove() {
  Hide();
  Engine::Destroy(&Host());
}

}  // namespace Veltrane
