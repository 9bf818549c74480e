/*
 * Answers questions about a pointer from the last event that the current input module keeps for
 * it. Each lookup fetches the event system anew and gives null if there is none, so nothing is
 * held here between calls.
 */
#include "game/board/input/my_standalone_input_module.h"

#include "engine/input/input.h"
#include "engine/ui/events/standalone_input_module.h"

namespace Zelkin {

namespace {
const Engine::PointerData* LastEventOfPointer(int pointerId) {
  const Engine::EventSystem* events = Engine::EventSystem::Current();
  const Engine::InputModule* module = events ? events->Module() : nullptr;
  return module ? module->LastPointer(pointerId) : nullptr;
}
}  // namespace

Engine::SceneObject* MyStandaloneInputModule::GameObjectUnderPointer(int pointerId) {
  const Engine::PointerData* pointer = LastEventOfPointer(pointerId);
  return pointer ? pointer->Hit.Object.Get() : nullptr;
}

const Engine::PointerData* MyStandaloneInputModule::GetLastFingerPointerEventData() {
  return LastEventOfPointer(PrimaryPointerId());
}

int MyStandaloneInputModule::PrimaryPointerId() {
  const auto& touches = Engine::Input::Get().Touches();
  // With several fingers down the front touch is taken, whichever finger that is at the moment.
  return touches.empty() ? Engine::StandaloneInputModule::kMouseLeftId : touches.front().Finger;
}

}  // namespace Zelkin
