/*
 * Ties each kind of event to the interface that receives it, without a central list or switch.
 * From a handler method's type, EventRole::Of works out the interface and the event data and
 * returns two plain function pointers, one to test a component and one to call it. EventExecutor
 * tests before it calls, and so needs to know no interface itself.
 */
#pragma once

#include <typeinfo>

#include "engine/object/type.h"
#include "engine/ui/events/event_data.h"

namespace Engine {

// Interfaces that a component implements to receive its object's events. An event that the object does not handle goes
// to the nearest ancestor that does.

struct IPointerEnterHandler {
  virtual ~IPointerEnterHandler() = default;
  virtual void OnPointerEnter(PointerData& event) = 0;
};
struct IPointerExitHandler {
  virtual ~IPointerExitHandler() = default;
  virtual void OnPointerExit(PointerData& event) = 0;
};
struct IPointerDownHandler {
  virtual ~IPointerDownHandler() = default;
  virtual void OnPointerDown(PointerData& event) = 0;
};
struct IPointerUpHandler {
  virtual ~IPointerUpHandler() = default;
  virtual void OnPointerUp(PointerData& event) = 0;
};
struct IPointerClickHandler {
  virtual ~IPointerClickHandler() = default;
  virtual void OnPointerClick(PointerData& event) = 0;
};
/// A press that may become a drag.
struct IInitializePotentialDragHandler {
  virtual ~IInitializePotentialDragHandler() = default;
  virtual void OnInitializePotentialDrag(PointerData& event) = 0;
};
struct IBeginDragHandler {
  virtual ~IBeginDragHandler() = default;
  virtual void OnBeginDrag(PointerData& event) = 0;
};
/// Required for an object to be dragged and to receive the other drag events.
struct IDragHandler {
  virtual ~IDragHandler() = default;
  virtual void OnDrag(PointerData& event) = 0;
};
struct IEndDragHandler {
  virtual ~IEndDragHandler() = default;
  virtual void OnEndDrag(PointerData& event) = 0;
};
struct IDropHandler {
  virtual ~IDropHandler() = default;
  virtual void OnDrop(PointerData& event) = 0;
};
struct IScrollHandler {
  virtual ~IScrollHandler() = default;
  virtual void OnScroll(PointerData& event) = 0;
};
/// Once a frame, for the selected object.
struct IUpdateSelectedHandler {
  virtual ~IUpdateSelectedHandler() = default;
  virtual void OnUpdateSelected(EventData& event) = 0;
};
// EventSystem::SetSelected calls this after the former object's OnDeselect and with the same
// event, so an IsUsed set there is still set here. Selecting another object from within it has no
// effect.
struct ISelectHandler {
  virtual ~ISelectHandler() = default;
  virtual void OnSelect(EventData& event) = 0;
};
// The selection has already moved on when EventSystem::SetSelected calls this.
struct IDeselectHandler {
  virtual ~IDeselectHandler() = default;
  virtual void OnDeselect(EventData& event) = 0;
};
// Needs AxisData, so sending kMove with a plain EventData throws in Send.
struct IMoveHandler {
  virtual ~IMoveHandler() = default;
  virtual void OnMove(AxisData& event) = 0;
};
struct ISubmitHandler {
  virtual ~ISubmitHandler() = default;
  virtual void OnSubmit(EventData& event) = 0;
};
struct ICancelHandler {
  virtual ~ICancelHandler() = default;
  virtual void OnCancel(EventData& event) = 0;
};

/// A kind of event: which components handle it, and how to call them. A new kind needs only an interface and one line:
///
///   inline constexpr EventRole kEndScroll = EventRole::Of<&IEndScrollHandler::OnEndScroll>();
struct EventRole {
  // Judges by type alone; whether the component is enabled is for the caller to check.
  bool (*IsTakenBy)(const Component& component);
  // The component must have passed IsTakenBy, or the cast to its interface throws std::bad_cast.
  void (*Send)(Component& component, EventData& event);

  // The method is a template argument, not a runtime value, so each one gets its own pair of
  // functions and the role can be a compile-time constant.
  template <auto Method>
  static constexpr EventRole Of() {
    return {&Steps<Method>::IsTakenBy, &Steps<Method>::Send};
  }
  // Send differs for each handler method, so comparing it is enough to tell the kinds apart, for
  // example in an IsRestricted override.
  bool operator==(const EventRole& other) const { return Send == other.Send; }

 private:
  // Has no general definition, so a method that does not return void or take exactly one reference
  // fails to compile.
  template <class Method>
  struct Parts;
  // For &IMoveHandler::OnMove, H is IMoveHandler and D is AxisData.
  template <class H, class D>
  struct Parts<void (H::*)(D&)> {
    using Handler = H;
    using Data = D;
  };
  template <auto Method>
  struct Steps {
    using Handler = typename Parts<decltype(Method)>::Handler;
    using Data = typename Parts<decltype(Method)>::Data;
    // The interfaces do not derive from Component, so this casts across the component's actual
    // class.
    static bool IsTakenBy(const Component& component) { return dynamic_cast<const Handler*>(&component) != nullptr; }
    static void Send(Component& component, EventData& event) {
      // The actual type of the event is known only at run time. For kSelect any event passes, as
      // Data is EventData itself; for kPointerDown only a PointerData does.
      auto* data = dynamic_cast<Data*>(&event);
      if (!data) FailFor(event, typeid(Data));
      (dynamic_cast<Handler&>(component).*Method)(*data);
    }
  };
  [[noreturn]] static void FailFor(const EventData& event, const std::type_info& expected);
};

inline constexpr EventRole kPointerEnter = EventRole::Of<&IPointerEnterHandler::OnPointerEnter>();
inline constexpr EventRole kPointerExit = EventRole::Of<&IPointerExitHandler::OnPointerExit>();
inline constexpr EventRole kPointerDown = EventRole::Of<&IPointerDownHandler::OnPointerDown>();
inline constexpr EventRole kPointerUp = EventRole::Of<&IPointerUpHandler::OnPointerUp>();
inline constexpr EventRole kPointerClick = EventRole::Of<&IPointerClickHandler::OnPointerClick>();
inline constexpr EventRole kInitializePotentialDrag =
    EventRole::Of<&IInitializePotentialDragHandler::OnInitializePotentialDrag>();
inline constexpr EventRole kBeginDrag = EventRole::Of<&IBeginDragHandler::OnBeginDrag>();
inline constexpr EventRole kDrag = EventRole::Of<&IDragHandler::OnDrag>();
inline constexpr EventRole kEndDrag = EventRole::Of<&IEndDragHandler::OnEndDrag>();
inline constexpr EventRole kDrop = EventRole::Of<&IDropHandler::OnDrop>();
inline constexpr EventRole kScroll = EventRole::Of<&IScrollHandler::OnScroll>();
inline constexpr EventRole kUpdateSelected = EventRole::Of<&IUpdateSelectedHandler::OnUpdateSelected>();
inline constexpr EventRole kSelect = EventRole::Of<&ISelectHandler::OnSelect>();
inline constexpr EventRole kDeselect = EventRole::Of<&IDeselectHandler::OnDeselect>();
inline constexpr EventRole kMove = EventRole::Of<&IMoveHandler::OnMove>();
inline constexpr EventRole kSubmit = EventRole::Of<&ISubmitHandler::OnSubmit>();
inline constexpr EventRole kCancel = EventRole::Of<&ICancelHandler::OnCancel>();

}  // namespace Engine
