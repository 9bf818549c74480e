/*
 * Finds the components that take an event and calls them. Every send ends in Execute, which makes
 * the CanHandle test itself; the methods that climb the hierarchy first let FindHandler pick a
 * single object.
 */
#include "engine/ui/events/event_executor.h"

#include <algorithm>
#include <stdexcept>

#include "engine/object/console.h"
#include "engine/object/text.h"

namespace Engine {

// Thrown from within Send, so Execute logs it like a handler's own exception.
void EventRole::FailFor(const EventData& event, const std::type_info& expected) {
  const auto name = [](const std::type_info& type) { return Detail::ReadableName(type); };
  throw std::invalid_argument(
      Format("Invalid type: {0} passed to event expecting {1}", name(typeid(event)), name(expected)));
}

namespace {
bool Takes(const Component& component, const EventRole& role) {
  return component.IsActiveAndEnabled() && role.IsTakenBy(component);
}
}  // namespace

bool EventExecutor::CanHandle(SceneObject* object, const EventRole& role) const {
  if (!object || object->IsDestroyed() || !object->IsActive()) return false;
  const auto& components = object->Components();
  return std::any_of(components.begin(), components.end(), [&](const auto& one) { return Takes(*one, role); }) &&
         !IsRestricted(*object, role);
}

bool EventExecutor::Execute(SceneObject* target, EventData& event, const EventRole& role) const {
  if (!CanHandle(target, role)) return false;
  // Handlers may add or remove components and send more events, so iterate over a copy. One shared stack avoids
  // allocating.
  static std::vector<std::shared_ptr<Component>> handlers;
  // A nested send stacks its handlers above those of the outer one: with 2 outer handlers it uses
  // index 2 upwards, then shrinks the list back to 2.
  const std::size_t begin = handlers.size();
  for (const auto& component : target->Components()) {
    if (Takes(*component, role)) handlers.push_back(component);
  }
  const std::size_t end = handlers.size();
  for (std::size_t at = begin; at < end; ++at) {
    // Copied out because a nested send can grow the vector and move its elements; the copy also
    // keeps the component alive during the call.
    const std::shared_ptr<Component> handler = handlers[at];
    try {
      role.Send(*handler, event);
    } catch (...) {
      Console::Exception(std::current_exception(), handler.get());
    }
  }
  handlers.resize(begin);
  return true;
}

SceneObject* EventExecutor::FindHandler(SceneObject* from, const EventRole& role) const {
  // A restricted or inactive object is passed over, but a destroyed one ends the climb.
  for (SceneObject* at = from; at && !at->IsDestroyed();) {
    if (CanHandle(at, role)) return at;
    Transform* parent = at->Transform().Parent();
    at = parent ? &parent->Host() : nullptr;
  }
  return nullptr;
}

// Starts at the parent, so a handler that forwards its event does not receive it again.
SceneObject* EventExecutor::ExecuteAbove(const SceneObject& object, EventData& event, const EventRole& role) const {
  Transform* parent = object.Transform().Parent();
  return parent ? ExecuteHierarchy(&parent->Host(), event, role) : nullptr;
}

SceneObject* EventExecutor::ExecuteHierarchy(SceneObject* from, EventData& event, const EventRole& role) const {
  SceneObject* handler = FindHandler(from, role);
  if (handler) Execute(handler, event, role);
  return handler;
}

}  // namespace Engine
