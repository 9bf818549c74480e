#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/ui/events/event_executor.h"
#include "engine/ui/events/event_system.h"

namespace Engine {

struct Touch;

/// Turns fingers, the mouse and keys into events.
///
/// A press goes to the hit object, or its nearest ancestor, that handles presses or clicks. It becomes a drag once the
/// pointer has moved far enough and there is a drag handler; the press is then cancelled. A release over the pressed
/// object is a click, anywhere else a drop on what is there. A finger takes over from the mouse, which is then ignored
/// until all fingers are up.
///
/// All events but enter, exit, select and deselect go through Send and SendUp, so that a derived module can filter or
/// forward them. So does the exit of a lifted finger: objects to which a module forwards exits get no others.
class StandaloneInputModule : public InputModule {
 public:
  static void Describe(TypeBuilder<StandaloneInputModule>& type);
  static constexpr int kMouseLeftId = -1, kMouseRightId = -2, kMouseMiddleId = -3;

  void Process() override;
  void ClearSelection() override;
  const PointerData* LastPointer(int id) const override;

 protected:
  void OnDisable() override { ClearSelection(); }

  virtual bool Send(SceneObject* target, EventData& event, const EventRole& role) {
    return _executor.Execute(target, event, role);
  }
  virtual SceneObject* SendUp(SceneObject* from, EventData& event, const EventRole& role) {
    return _executor.ExecuteHierarchy(from, event, role);
  }
  /// The nearest handler among `from` and its ancestors.
  virtual SceneObject* HandlerOf(SceneObject* from, const EventRole& role) { return _executor.FindHandler(from, role); }

  virtual void ProcessTouch(const Touch& touch);
  virtual void ProcessMouse();
  /// Handles the wheel; called once a frame with the left mouse pointer.
  virtual void ProcessScroll(PointerData& pointer);
  void Press(PointerData& pointer);
  void Release(PointerData& pointer);
  void Move(PointerData& pointer);
  void Drag(PointerData& pointer);
  virtual bool ShouldStartDrag(const PointerData& pointer) const;

  /// Raycasts at the pointer's position.
  void UpdateHit(PointerData& pointer);
  std::shared_ptr<PointerData> Pointer(int id);
  void RemovePointer(int id);
  /// Sends exit and enter events to the objects that a pointer left and entered, ancestors included.
  void HandleEnterAndExit(PointerData& pointer, SceneObject* entered);
  /// A press on something else ends the selection.
  void DeselectIfChanged(SceneObject* pressed, EventData& event);
  /// Ends what the pointers are doing, without a click or a drop.
  void ReleasePointers(bool onlyMouse = false);

  virtual bool SendUpdateToSelected();
  virtual bool SendMoveToSelected();
  virtual void SendSubmitToSelected();

 private:
  EventExecutor _executor;
  Ref<EventSystem> _system;
  std::vector<std::shared_ptr<PointerData>> _pointers;
  bool _isProcessing = false;
  bool _isCleared = false;  // a handler's ClearSelection is deferred until processing ends
  std::vector<RaycastHit> _hits;
  float _actionsPerSecond = 10, _repeatDelay = 0.5f;
  double _lastMoveTime = 0;
  int _movesInARow = 0;
  Vec2 _lastMove;
};

}  // namespace Engine
