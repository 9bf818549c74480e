#pragma once

namespace Engine {
class PointerData;
class SceneObject;
}  // namespace Engine

namespace Zelkin {

/// What the running input module knows about a pointer, for boards that poll instead of handling events.
/// The primary pointer is the first touch, or the mouse's left button while there is none.
class MyStandaloneInputModule {
 public:
  /// Null when nothing is hit, or there is no such pointer.
  static Engine::SceneObject* GameObjectUnderPointer(int pointerId);
  static Engine::SceneObject* GameObjectUnderPointer() { return GameObjectUnderPointer(PrimaryPointerId()); }
  /// The last event of the primary pointer, or null.
  static const Engine::PointerData* GetLastFingerPointerEventData();
  static int PrimaryPointerId();
};

}  // namespace Zelkin
