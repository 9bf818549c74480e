/*
 * Lends an object a canvas with its own sorting order and takes it back later. Raise records the
 * earlier state once, Suspend switches between the two states, and Restore returns to the earlier
 * one before removing what was added and clearing the record for a new Raise.
 */
#include "game/ui/tutorial/hand/raised_canvas.h"

#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/graphic_raycaster.h"

namespace Zelkin {

void RaisedCanvas::Raise(Engine::SceneObject& object, int order, bool takesTouches) {
  if (!_canvas) {
    // Read before GetOrAddComponent, because afterwards an added canvas could not be told from one
    // the object already had.
    if (const auto* own = object.GetComponent<Engine::Canvas>()) _former = {own->SortingOrder, own->OverridesSorting()};
    _canvas = &object.GetOrAddComponent<Engine::Canvas>();
  }
  if (takesTouches && !object.GetComponent<Engine::GraphicRaycaster>()) {
    _addedRaycaster = &object.AddComponent<Engine::GraphicRaycaster>();
  }
  _order = order;
  Suspend(false);
}

void RaisedCanvas::Suspend(bool isSuspended) {
  if (!_canvas) return;
  const Sorting sorting = isSuspended ? _former.value_or(Sorting{0, false}) : Sorting{_order, true};
  _canvas->SortingOrder = sorting.Order;
  if (_canvas->OverridesSorting() != sorting.Overrides) _canvas->SetOverridesSorting(sorting.Overrides);
}

void RaisedCanvas::Restore() {
  Suspend(true);
  Engine::DestroyNow(_addedRaycaster.Get());
  // An empty _former means that the canvas was added here; one that the object had before stays.
  if (!_former) Engine::DestroyNow(_canvas.Get());
  *this = {};
}

}  // namespace Zelkin
