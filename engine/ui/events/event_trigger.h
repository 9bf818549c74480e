#pragma once

#include <array>
#include <vector>

#include "engine/scene/designer_event.h"
#include "engine/ui/events/event_handlers.h"

namespace Engine {

/// The events that an EventTrigger supports.
enum class EventKind {
  PointerEnter,
  PointerExit,
  PointerDown,
  PointerUp,
  PointerClick,
  Drag,
  Drop,
  Scroll,
  UpdateSelected,
  Select,
  Deselect,
  Move,
  InitializePotentialDrag,
  BeginDrag,
  EndDrag,
  Submit,
  Cancel
};
void Describe(EnumBuilder<EventKind>& values);
const EventRole& RoleOf(EventKind kind);

/// Lets templates and code react to any event of an object without a class of their own.
///
///   "EventTrigger": { "entries": [ { "on": "PointerDown", "do": "@/Wheel.Stop" } ] }
///
/// It consumes all events, even those without an entry: they do not reach its ancestors.
class EventTrigger : public Component,
                     public IPointerEnterHandler,
                     public IPointerExitHandler,
                     public IPointerDownHandler,
                     public IPointerUpHandler,
                     public IPointerClickHandler,
                     public IDragHandler,
                     public IDropHandler,
                     public IScrollHandler,
                     public IUpdateSelectedHandler,
                     public ISelectHandler,
                     public IDeselectHandler,
                     public IMoveHandler,
                     public IInitializePotentialDragHandler,
                     public IBeginDragHandler,
                     public IEndDragHandler,
                     public ISubmitHandler,
                     public ICancelHandler {
 public:
  static void Describe(TypeBuilder<EventTrigger>& type);

  struct Entry {
    EventKind On = EventKind::PointerClick;
    DesignerEvent<> Do;
  };
  std::vector<Entry> Entries;  // from the template
  /// Handlers added by code.
  Event<EventData&>& Handlers(EventKind kind) { return _handlers.at(static_cast<std::size_t>(kind)); }
  /// Whether there is an entry or a handler for it.
  bool HasTrigger(EventKind kind) const;

  /// Runs all entries of a kind. Every event comes through here.
  virtual void Run(EventKind kind, EventData& event);

  void OnPointerEnter(PointerData& event) override { Run(EventKind::PointerEnter, event); }
  void OnPointerExit(PointerData& event) override { Run(EventKind::PointerExit, event); }
  void OnPointerDown(PointerData& event) override { Run(EventKind::PointerDown, event); }
  void OnPointerUp(PointerData& event) override { Run(EventKind::PointerUp, event); }
  void OnPointerClick(PointerData& event) override { Run(EventKind::PointerClick, event); }
  void OnDrag(PointerData& event) override { Run(EventKind::Drag, event); }
  void OnDrop(PointerData& event) override { Run(EventKind::Drop, event); }
  void OnScroll(PointerData& event) override { Run(EventKind::Scroll, event); }
  void OnUpdateSelected(EventData& event) override { Run(EventKind::UpdateSelected, event); }
  void OnSelect(EventData& event) override { Run(EventKind::Select, event); }
  void OnDeselect(EventData& event) override { Run(EventKind::Deselect, event); }
  void OnMove(AxisData& event) override { Run(EventKind::Move, event); }
  void OnInitializePotentialDrag(PointerData& event) override { Run(EventKind::InitializePotentialDrag, event); }
  void OnBeginDrag(PointerData& event) override { Run(EventKind::BeginDrag, event); }
  void OnEndDrag(PointerData& event) override { Run(EventKind::EndDrag, event); }
  void OnSubmit(EventData& event) override { Run(EventKind::Submit, event); }
  void OnCancel(EventData& event) override { Run(EventKind::Cancel, event); }

 private:
  std::array<Event<EventData&>, 17> _handlers;
};
void Describe(TypeBuilder<EventTrigger::Entry>& type);

}  // namespace Engine
