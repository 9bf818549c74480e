#pragma once

#include "engine/ui/events/event_executor.h"
#include "engine/ui/events/event_trigger.h"

namespace Veltrane {

/// Hands an event to the nearest object above a component's that takes it, whatever restricts that one.
inline void PropagateEvent(const Engine::Component& from, Engine::EventData& event, const Engine::EventRole& role) {
  Engine::EventExecutor().ExecuteAbove(from.Host(), event, role);
}

/// An EventTrigger that hands on the kinds of events for which it has no entry.
class PropagatingEventTrigger final : public Engine::EventTrigger {
 public:
  static void Describe(Engine::TypeBuilder<PropagatingEventTrigger>& type) { type.Base<Engine::EventTrigger>(); }

  void Run(Engine::EventKind kind, Engine::EventData& event) override {
    if (HasTrigger(kind)) return EventTrigger::Run(kind, event);
    PropagateEvent(*this, event, RoleOf(kind));
  }
};

}  // namespace Veltrane
