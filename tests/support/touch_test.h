#pragma once

#include <string>

#include "engine/scene/scene_object.h"
#include "tests/support/engine_test.h"

namespace Testing {

/// Fingers, keys and pictures for a test that has something on the screen. Derive from UiTest or GameTest.
class TouchTest : public EngineTest {
 protected:
  /// An object by its path, or a component of it. Throws when it is not there.
  Engine::SceneObject& Find(const std::string& path);
  template <class T>
  T& Find(const std::string& path) {
    T* found = Find(path).GetComponent<T>();
    if (!found) throw std::invalid_argument(path + " has no " + Engine::NameOf<T>());
    return *found;
  }

  /// Where the middle of an object is on the screen.
  static Engine::Vec2 Middle(const Engine::SceneObject& object);
  Engine::Vec2 Middle(const std::string& path) { return Middle(Find(path)); }
  /// A finger comes down and goes up again, a frame each.
  void Tap(Engine::Vec2 position, int finger = 0);
  void Tap(const std::string& path) { Tap(Middle(path)); }
  /// A finger comes down, moves in so many frames, and goes up.
  void Drag(Engine::Vec2 from, Engine::Vec2 to, int frames = 10);
  void Press(Engine::Vec2 position, int finger = 0);
  void Move(Engine::Vec2 position, int finger = 0);
  void Release(Engine::Vec2 position, int finger = 0);
  /// Types a text, or a single key by its name in <>: Type("Anna<Return>").
  void Type(const std::string& text);

  /// Keeps what is seen now as a PNG file in the folder that the environment names as ZELKIN_PICTURES, if any.
  void KeepPicture(const std::string& name);
  /// The same in two upright sizes and a wide one; afterwards the view has its former size.
  void KeepAtAllSizes(const std::string& name);

  /// Null when there is no such object.
  virtual Engine::SceneObject* TryFind(const std::string& path) = 0;
};

}  // namespace Testing
