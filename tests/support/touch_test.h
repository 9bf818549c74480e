#pragma once

#include <string>

#include "engine/scene/scene_object.h"
#include "tests/support/engine_test.h"

namespace Engine {
class Graphic;
class Selectable;
}  // namespace Engine

namespace Testing {

/// Touch input, keyboard input and screenshots for tests. Derive from UiTest or GameTest.
class TouchTest : public EngineTest {
 protected:
  /// An object by its path, or a component of it. Throws if it is missing.
  Engine::SceneObject& Find(const std::string& path);
  template <class T>
  T& Find(const std::string& path) {
    T* found = Find(path).GetComponent<T>();
    if (!found) throw std::invalid_argument(path + " has no " + Engine::NameOf<T>());
    return *found;
  }

  /// The screen position of an object's centre.
  static Engine::Vec2 Middle(const Engine::SceneObject& object);
  Engine::Vec2 Middle(const std::string& path) { return Middle(Find(path)); }
  /// Presses and releases, one frame each.
  void Tap(Engine::Vec2 position, int finger = 0);
  void Tap(const std::string& path) { Tap(Middle(path)); }
  /// Presses, moves over `frames` frames, and releases.
  void Drag(Engine::Vec2 from, Engine::Vec2 to, int frames = 10);
  void Press(Engine::Vec2 position, int finger = 0);
  void Move(Engine::Vec2 position, int finger = 0);
  void Release(Engine::Vec2 position, int finger = 0);
  /// Types a text, or a single key by its name in <>: Type("Anna<Return>").
  void Type(const std::string& text);

  /// What a player reads on an object, in tree order, with the names of the controls that take a press in brackets:
  /// "Leave the game? [Second] Stay [Confirm] Leave". Nothing inactive, transparent or scaled to nothing counts.
  static std::string TextOf(const Engine::SceneObject& object);
  std::string TextOf(const std::string& path) { return TextOf(Find(path)); }
  /// How much of an object can be seen: its size by its opacity.
  static float Visibility(const Engine::SceneObject& object);
  /// The same of a single picture or text, which may be switched off or transparent itself.
  static float Visibility(const Engine::Graphic& graphic);
  /// The control that a tap there would operate, or null.
  static Engine::Selectable* ControlAt(Engine::Vec2 place);

  /// Saves a PNG screenshot in the folder named by the environment variable ZELKIN_PICTURES, if set.
  void KeepPicture(const std::string& name);
  /// The same in two portrait sizes and a landscape one; restores the view size afterwards.
  void KeepAtAllSizes(const std::string& name);

  /// Null when there is no such object.
  virtual Engine::SceneObject* TryFind(const std::string& path) = 0;
  /// Ends the message of a Find that failed.
  virtual std::string Surroundings() const { return ""; }
};

}  // namespace Testing
