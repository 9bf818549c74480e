#pragma once

namespace Engine {
class SceneObject;
}

namespace Zelkin {

/// What the running input module knows about a pointer, for boards that poll instead of handling events.
struct MyStandaloneInputModule {
  /// By a finger's number, or -1 for the mouse. Null when nothing is hit, or there is no such pointer.
  static Engine::SceneObject* GameObjectUnderPointer(int pointerId);
};

}  // namespace Zelkin
