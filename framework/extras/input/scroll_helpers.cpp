/*
 * Handles pointer input for items inside a scroll view, and sets a view's movement by the size of
 * its content. The trigger's handlers pass each event on through PropagateEvent, whether or not
 * they raise one of the item's own. The ids in _fingers tie a down to its up: OnPointerDown adds
 * one, and EndPress, reached from a pointer up, the end of a drag or disabling, removes it and
 * raises PointerUp.
 */
#include "framework/extras/input/scroll_helpers.h"

#include "framework/extras/input/propagating_event_trigger.h"

namespace Veltrane {

using Engine::PointerData;

void InteractiveScrollableEventTrigger::Describe(Engine::TypeBuilder<InteractiveScrollableEventTrigger>& type) {
  type.Base<Engine::Component>()
      .Field("onPointerDown", &InteractiveScrollableEventTrigger::PointerDown)
      .Field("onPointerUp", &InteractiveScrollableEventTrigger::PointerUp)
      .Field("onPointerClick", &InteractiveScrollableEventTrigger::PointerClick);
}

void InteractiveScrollableEventTrigger::OnPointerDown(PointerData& event) {
  _fingers.push_back(event.Id);
  PointerDown.Raise();
  PropagateEvent(*this, event, Engine::kPointerDown);
}

void InteractiveScrollableEventTrigger::OnPointerUp(PointerData& event) {
  const bool isDraggedHere = event.IsDragging && event.Dragged == &Host();  // then up comes at the end of the drag
  if (!isDraggedHere) EndPress(event.Id);
  PropagateEvent(*this, event, Engine::kPointerUp);
}

// During a drag only the item's own event is held back; the click is still propagated.
void InteractiveScrollableEventTrigger::OnPointerClick(PointerData& event) {
  if (!event.IsDragging) PointerClick.Raise();
  PropagateEvent(*this, event, Engine::kPointerClick);
}

void InteractiveScrollableEventTrigger::OnInitializePotentialDrag(PointerData& event) {
  PropagateEvent(*this, event, Engine::kInitializePotentialDrag);
}

void InteractiveScrollableEventTrigger::OnBeginDrag(PointerData& event) {
  PropagateEvent(*this, event, Engine::kBeginDrag);
}

void InteractiveScrollableEventTrigger::OnDrag(PointerData& event) {
  PropagateEvent(*this, event, Engine::kDrag);
}

void InteractiveScrollableEventTrigger::OnEndDrag(PointerData& event) {
  EndPress(event.Id);
  PropagateEvent(*this, event, Engine::kEndDrag);
}

// Closes the presses still open, so that listeners told of a down also get the up. Each pass
// removes at least one entry, which ends the loop.
void InteractiveScrollableEventTrigger::OnDisable() {
  while (!_fingers.empty()) EndPress(_fingers.back());
}

// The erase decides whether PointerUp is raised, so a second call for the same finger, such as an
// up after OnDisable, raises nothing.
void InteractiveScrollableEventTrigger::EndPress(int finger) {
  if (std::erase(_fingers, finger) > 0) PointerUp.Raise();
}

void ScrollRectElasticityDisablerBasedOnContent::Describe(
    Engine::TypeBuilder<ScrollRectElasticityDisablerBasedOnContent>& type) {
  type.Base<Engine::UiComponent>()
      .Field("content", &ScrollRectElasticityDisablerBasedOnContent::_content)
      .Field("viewport", &ScrollRectElasticityDisablerBasedOnContent::_viewport)
      .Field("scrollRect", &ScrollRectElasticityDisablerBasedOnContent::_scrollRect);
}

void ScrollRectElasticityDisablerBasedOnContent::OnResized() {
  // Equal sizes count as fitting: with vertical scrolling, content 300 high in a viewport 300 high
  // gives Clamped.
  const bool fits = (_scrollRect->ScrollsVertically && _content->Height() <= _viewport->Height()) ||
                    (_scrollRect->ScrollsHorizontally && _content->Width() <= _viewport->Width());
  _scrollRect->Movement = fits ? Engine::ScrollMovement::Clamped : Engine::ScrollMovement::Elastic;
}

}  // namespace Veltrane
