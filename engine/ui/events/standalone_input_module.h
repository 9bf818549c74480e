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
/// A press is taken by the nearest object upwards from what was hit that takes a press or a click. It becomes a drag
/// when the pointer has moved far enough and something there wants drags; the press is then taken back. A release over
/// the pressed object is a click, anywhere else a drop on what lies there. The mouse counts only while no finger is
/// down.
///
/// All events go through Send and SendUp, so that a derived module can hold some back or tell others too.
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
  /// The object upwards from here that would take an event.
  virtual SceneObject* HandlerOf(SceneObject* from, const EventRole& role) { return _executor.FindHandler(from, role); }

  virtual void ProcessTouch(const Touch& touch);
  virtual void ProcessMouse();
  /// The wheel, once a frame with the mouse's left pointer.
  virtual void ProcessScroll(PointerData& pointer);
  void Press(PointerData& pointer);
  void Release(PointerData& pointer);
  void Move(PointerData& pointer);
  void Drag(PointerData& pointer);
  virtual bool ShouldStartDrag(const PointerData& pointer) const;

  /// Looks up what lies under a pointer at its position.
  void UpdateHit(PointerData& pointer);
  std::shared_ptr<PointerData> Pointer(int id);
  void RemovePointer(int id);
  /// Tells what a pointer left and what it came upon, parents included.
  void HandleEnterAndExit(PointerData& pointer, SceneObject* entered);
  /// A press on something else ends the selection.
  void DeselectIfChanged(SceneObject* pressed, EventData& event);
  void ReleasePointers();

  virtual bool SendUpdateToSelected();
  virtual bool SendMoveToSelected();
  virtual void SendSubmitToSelected();

 private:
  EventExecutor _executor;
  Ref<EventSystem> _system;
  std::vector<std::shared_ptr<PointerData>> _pointers;
  bool _isProcessing = false;
  bool _isCleared = false;  // by a handler: waits for the end of what is processed
  std::vector<RaycastHit> _hits;
  float _actionsPerSecond = 10, _repeatDelay = 0.5f;
  double _lastMoveTime = 0;
  int _movesInARow = 0;
  Vec2 _lastMove;
};

}  // namespace Engine
