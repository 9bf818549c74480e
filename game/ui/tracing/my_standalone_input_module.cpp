/*
 * Looks up what a pointer currently hits by walking from the current event system through its
 * module to that pointer's last data, giving null at the first missing link.
 */
#include "game/ui/tracing/my_standalone_input_module.h"

#include "engine/ui/events/event_system.h"

namespace Zelkin {

Engine::SceneObject* MyStandaloneInputModule::GameObjectUnderPointer(int pointerId) {
  const Engine::EventSystem* events = Engine::EventSystem::Current();
  const Engine::InputModule* module = events ? events->Module() : nullptr;
  const Engine::PointerData* pointer = module ? module->LastPointer(pointerId) : nullptr;
  return pointer ? pointer->Hit.Object.Get() : nullptr;
}

}  // namespace Zelkin
