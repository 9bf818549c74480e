/*
 * Keeps the current selection, runs the input module in the Start phase and ranks what lies under
 * a pointer. Enabled systems are listed per loop and all subscribe to that phase, but only the
 * first in the list processes input. A change of selection sends its events through EventExecutor.
 */
#include "engine/ui/events/event_system.h"

#include <algorithm>
#include <tuple>

#include "engine/frame/loop.h"
#include "engine/input/input.h"
#include "engine/scene/scene.h"
#include "engine/ui/events/event_executor.h"
#include "engine/ui/events/raycaster.h"

namespace Engine {

namespace {
struct EventSystems : Object {
  std::vector<EventSystem*> Active;
};
}  // namespace

void EventSystem::Describe(TypeBuilder<EventSystem>& type) {
  type.Base<Component>()
      .Field("dragThreshold", &EventSystem::_dragThreshold)
      .Field("sendsNavigation", &EventSystem::SendsNavigation);
}

// The system enabled earliest among those still enabled; the next one takes over once it is
// disabled.
EventSystem* EventSystem::Current() {
  const auto& active = Loop::Current().Part<EventSystems>().Active;
  return active.empty() ? nullptr : active.front();
}

void EventSystem::OnEnable() {
  Loop::Current().Part<EventSystems>().Active.push_back(this);
  Loop::Current().During(Phase::Start) += Method<&EventSystem::Process>(this);
}

void EventSystem::OnDisable() {
  std::erase(Loop::Current().Part<EventSystems>().Active, this);
  Loop::Current().During(Phase::Start) -= Method<&EventSystem::Process>(this);
  if (InputModule* module = Module()) module->ClearSelection();
}

InputModule* EventSystem::Module() const {
  for (const auto& component : Host().Components()) {
    auto* module = dynamic_cast<InputModule*>(component.get());
    if (module && module->IsActiveAndEnabled()) return module;
  }
  return nullptr;
}

void EventSystem::Process() {
  if (Current() != this) return;
  if (Input::Get().MousePressed()) _hasFocus = true;  // the focus that it brings may come some frames later
  if (InputModule* module = Module()) module->Process();
}

void EventSystem::SetSelected(SceneObject* object) {
  EventData event;
  SetSelected(object, event);
}

void EventSystem::SetSelected(SceneObject* object, EventData& event) {
  // A handler that tries to change the selection again is ignored until both events have been
  // sent.
  if (_isSelecting || _selected == object) return;  // not re-entrant
  _isSelecting = true;
  // Exchanged before any event goes out, so handlers already see the new selection. Either side
  // may be null, for which Execute does nothing.
  const Ref<SceneObject> former = std::exchange(_selected, object);
  EventExecutor().Execute(former.Get(), event, kDeselect);
  EventExecutor().Execute(_selected.Get(), event, kSelect);
  _isSelecting = false;
}

void EventSystem::RaycastAll(const PointerData& pointer, std::vector<RaycastHit>& hits) {
  hits.clear();
  for (Raycaster* raycaster : Raycaster::All()) raycaster->Raycast(pointer, hits);
  for (std::size_t at = 0; at < hits.size(); ++at) hits[at].Index = static_cast<int>(at);
  // The sides are swapped for the keys where higher wins, which puts the topmost hit at the front.
  // Index settles full ties in the order of the raycasters, as std::sort is not stable.
  std::sort(hits.begin(), hits.end(), [](const RaycastHit& left, const RaycastHit& right) {
    return std::tie(right.Layer, right.SortingLayer, right.SortingOrder, right.Depth, left.Distance, left.Index) <
           std::tie(left.Layer, left.SortingLayer, left.SortingOrder, left.Depth, right.Distance, right.Index);
  });
}

bool EventSystem::IsPointerOverObject(int id) const {
  const InputModule* module = Module();
  const PointerData* pointer = module ? module->LastPointer(id) : nullptr;
  return pointer && pointer->Entered;
}

}  // namespace Engine
