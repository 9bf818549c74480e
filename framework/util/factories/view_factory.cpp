/*
 * Describes the configurer's field to the engine and picks the components a factory tries.
 */
#include "framework/util/factories/view_factory.h"

namespace Veltrane {

void ViewFactoryConfigurer::Describe(Engine::TypeBuilder<ViewFactoryConfigurer>& type) {
  type.Base<Engine::Component>().Field("Views", &ViewFactoryConfigurer::Views);
}

std::vector<Engine::Component*> ViewFactoryConfigurer::Candidates(const Engine::SceneObject& parent) {
  const auto* configurer = parent.GetComponent<ViewFactoryConfigurer>();
  if (!configurer) return parent.GetComponentsInChildren<Engine::Component>(true);
  std::vector<Engine::Component*> views;
  for (const auto& view : configurer->Views) {
    // Empty references are dropped, so callers get no null pointers. A configurer without views
    // yields no candidates, not the default search.
    if (view) views.push_back(view.Get());
  }
  return views;
}

}  // namespace Veltrane
