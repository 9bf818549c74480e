#pragma once

#include <vector>

#include "engine/ui/events/event_data.h"

namespace Engine {

/// What turns input into events: sits on the object of the EventSystem, and is asked once a frame.
class InputModule : public Component {
 public:
  static void Describe(TypeBuilder<InputModule>& type) { type.Base<Component>(); }
  virtual void Process() = 0;
  /// Ends whatever pointers are doing, without a click or a drop, and forgets the selection.
  virtual void ClearSelection() = 0;
  /// The last event of a pointer that is there: -1 is the mouse, else a finger's number.
  virtual const PointerData* LastPointer(int id) const = 0;
};

/// Lets the player touch things. One object of the game carries it, beside an input module:
///
///   "/Events": { "EventSystem": {}, "StandaloneInputModule": {} }
///
/// Events reach components after the starts and before the updates of a frame.
class EventSystem : public Component {
 public:
  static void Describe(TypeBuilder<EventSystem>& type);

  /// The one that works; none without one.
  static EventSystem* Current();
  /// The enabled module beside it.
  InputModule* Module() const;

  /// The object that keys are for.
  SceneObject* Selected() const { return _selected.Get(); }
  /// Tells the old and the new one.
  void SetSelected(SceneObject* object);
  void SetSelected(SceneObject* object, EventData& event);

  /// How many pixels a pointer moves before a press becomes a drag.
  int DragThreshold() const { return _dragThreshold; }
  void SetDragThreshold(int pixels) { _dragThreshold = pixels; }
  /// Whether arrow keys, Submit and Cancel reach the selected object.
  bool SendsNavigation = true;
  bool HasFocus() const { return _hasFocus; }

  /// All that lies under a pointer, the topmost first.
  static void RaycastAll(const PointerData& pointer, std::vector<RaycastHit>& hits);
  /// Whether something of the screen lies under a pointer.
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
