#pragma once

#include <string>

#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/event_system.h"
#include "tests/support/engine_test.h"

namespace Testing {

/// A screen without a window, and fingers to touch it with.
///
///   Show(R"({ "Ok": { "rect": "center 200x80", "Image": {}, "Button": { "click": "@/Shop.OnOk" } } })");
///   Tap("Ok");
class UiTest : public EngineTest {
 protected:
  /// A canvas of 1125 x 2436 units, on as many pixels.
  UiTest();

  /// An object from the text of a template; it fills the canvas unless it says otherwise.
  Engine::SceneObject& Show(const std::string& text);
  /// An object by its path below the one that was shown last, or a component of it. Throws when it is not there.
  Engine::SceneObject& Find(const std::string& path);
  template <class T>
  T& Find(const std::string& path) {
    T* found = Find(path).GetComponent<T>();
    if (!found) throw std::invalid_argument(path + " has no " + Engine::NameOf<T>());
    return *found;
  }

  /// Where the middle of an object is on the screen.
  Engine::Vec2 Middle(const std::string& path);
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

  Engine::Canvas* Canvas = nullptr;
  Engine::EventSystem* Events = nullptr;

 private:
  Engine::SceneObject* _shown = nullptr;
};

}  // namespace Testing
