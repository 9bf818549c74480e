#pragma once

#include <memory>
#include <vector>

#include "engine/ui/events/event_handlers.h"

namespace Engine {

/// Brings events to components: those of an active object that are enabled and take the event, in their order. One that
/// fails is logged and does not stop the others.
class EventExecutor {
 public:
  virtual ~EventExecutor() = default;

  /// To one object. False when none of its components takes it.
  bool Execute(SceneObject* target, EventData& event, const EventRole& role) const;
  /// To the nearest object from here upwards that takes it; gives that one back, or none.
  SceneObject* ExecuteHierarchy(SceneObject* from, EventData& event, const EventRole& role) const;
  /// Hands an event on: to the nearest object above this one that takes it.
  SceneObject* ExecuteAbove(const SceneObject& object, EventData& event, const EventRole& role) const;
  /// The object that ExecuteHierarchy would tell.
  SceneObject* FindHandler(SceneObject* from, const EventRole& role) const;
  bool CanHandle(SceneObject* object, const EventRole& role) const;

 protected:
  /// An object that shall not get such events: it is passed over.
  virtual bool IsRestricted(SceneObject&, const EventRole&) const { return false; }
};

}  // namespace Engine
