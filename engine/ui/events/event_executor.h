#pragma once

#include <memory>
#include <vector>

#include "engine/ui/events/event_handlers.h"

namespace Engine {

/// Dispatches events to the enabled handler components of an active object, in order. A handler that throws is logged
/// and does not stop the others.
class EventExecutor {
 public:
  virtual ~EventExecutor() = default;

  /// Sends to one object. False if none of its components handles the event.
  bool Execute(SceneObject* target, EventData& event, const EventRole& role) const;
  /// Sends to the nearest handler among `from` and its ancestors; returns that object, or null.
  SceneObject* ExecuteHierarchy(SceneObject* from, EventData& event, const EventRole& role) const;
  /// Forwards an event to the nearest ancestor that handles it.
  SceneObject* ExecuteAbove(const SceneObject& object, EventData& event, const EventRole& role) const;
  /// The object that ExecuteHierarchy would send to.
  SceneObject* FindHandler(SceneObject* from, const EventRole& role) const;
  bool CanHandle(SceneObject* object, const EventRole& role) const;

 protected:
  /// Return true to skip an object for this kind of event.
  virtual bool IsRestricted(SceneObject&, const EventRole&) const { return false; }
};

}  // namespace Engine
