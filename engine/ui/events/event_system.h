#pragma once

#include <vector>

#include "engine/ui/events/event_data.h"

namespace Engine {

/// Turns input into events. It sits on the EventSystem's object and is polled once a frame.
class InputModule : public Component {
 public:
  static void Describe(TypeBuilder<InputModule>& type) { type.Base<Component>(); }
  virtual void Process() = 0;
  /// Cancels all pointers without a click or a drop, and clears the selection.
  virtual void ClearSelection() = 0;
  /// The last event of a current pointer: -1 is the mouse, otherwise a finger's number.
  virtual const PointerData* LastPointer(int id) const = 0;
};

/// Routes input to objects. One object in the game has it, together with an input module:
///
///   "/Events": { "EventSystem": {}, "StandaloneInputModule": {} }
///
/// Events reach components after the starts and before the updates of a frame.
class EventSystem : public Component {
 public:
  static void Describe(TypeBuilder<EventSystem>& type);

  /// The active event system, or null.
  static EventSystem* Current();
  /// The enabled module on the same object.
  InputModule* Module() const;

  /// The object with the keyboard focus.
  SceneObject* Selected() const { return _selected.Get(); }
  /// Notifies the old and the new selection.
  void SetSelected(SceneObject* object);
  void SetSelected(SceneObject* object, EventData& event);

  /// How many pixels a pointer moves before a press becomes a drag.
  int DragThreshold() const { return _dragThreshold; }
  void SetDragThreshold(int pixels) { _dragThreshold = pixels; }
  /// Whether arrow keys, Submit and Cancel reach the selected object.
  bool SendsNavigation = true;
  bool HasFocus() const { return _hasFocus; }

  /// Everything under a pointer, topmost first.
  static void RaycastAll(const PointerData& pointer, std::vector<RaycastHit>& hits);
  /// Whether a pointer is over any raycast target.
  bool IsPointerOverObject(int id = -1) const;

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnFocus(bool focused) override { _hasFocus = focused; }

 private:
  void Process();

  Ref<SceneObject> _selected;
  bool _isSelecting = false;
  bool _hasFocus = true;
  int _dragThreshold = 10;
};

}  // namespace Engine
