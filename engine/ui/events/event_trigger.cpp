/*
 * Links each EventKind to the role that the executor looks for, and runs what is bound to a kind.
 * The interface methods in the header pass their event to Run, which serves the template's entries
 * first and the handlers added by code after them.
 */
#include "engine/ui/events/event_trigger.h"

#include <algorithm>

namespace Engine {

void Describe(EnumBuilder<EventKind>& values) {
  using enum EventKind;
  values.Values<PointerEnter, PointerExit, PointerDown, PointerUp, PointerClick, Drag, Drop, Scroll, UpdateSelected,
                Select, Deselect, Move, InitializePotentialDrag, BeginDrag, EndDrag, Submit, Cancel>();
}

// The kind's number is the index into the table, so both must keep the same order: Scroll is 7 and
// finds the eighth role, kScroll. A new kind needs its place here and a larger _handlers array;
// at() throws for a number past the end.
const EventRole& RoleOf(EventKind kind) {
  static constexpr std::array kRoles{kPointerEnter,
                                     kPointerExit,
                                     kPointerDown,
                                     kPointerUp,
                                     kPointerClick,
                                     kDrag,
                                     kDrop,
                                     kScroll,
                                     kUpdateSelected,
                                     kSelect,
                                     kDeselect,
                                     kMove,
                                     kInitializePotentialDrag,
                                     kBeginDrag,
                                     kEndDrag,
                                     kSubmit,
                                     kCancel};
  return kRoles.at(static_cast<std::size_t>(kind));
}

void Describe(TypeBuilder<EventTrigger::Entry>& type) {
  type.Field("on", &EventTrigger::Entry::On).Field("do", &EventTrigger::Entry::Do);
}

void EventTrigger::Describe(TypeBuilder<EventTrigger>& type) {
  type.Base<Component>().Field("entries", &EventTrigger::Entries);
}

bool EventTrigger::HasTrigger(EventKind kind) const {
  return !_handlers.at(static_cast<std::size_t>(kind)).IsEmpty() ||
         std::any_of(Entries.begin(), Entries.end(), [&](const Entry& entry) { return entry.On == kind; });
}

void EventTrigger::Run(EventKind kind, EventData& event) {
  // Goes by index and reads the size anew each time, because a bound action that adds entries
  // would invalidate iterators.
  for (std::size_t at = 0; at < Entries.size(); ++at) {
    if (Entries[at].On != kind) continue;
    const DesignerEvent<> bound = Entries[at].Do;  // the list may change while it runs
    bound.Raise();
  }
  Handlers(kind).Raise(event);
}

}  // namespace Engine
