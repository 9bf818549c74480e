#pragma once

#include <string>
#include <string_view>

#include "engine/object/text.h"
#include "engine/scene/scene_object.h"
#include "framework/util/log/log.h"

namespace Veltrane {

/// Helpers for children, copies and logged null checks.
class EnjinObjectExtensions {
 public:
  /// Reparents the child so that its world position and rotation become its local ones.
  static Engine::SceneObject& AddAsChildRelative(Engine::SceneObject& parent, Engine::SceneObject& child);
  /// The first object of that name, searching this one and its descendants; else a new empty child.
  static Engine::SceneObject& FindOrCreateChildSceneObject(Engine::SceneObject& object, std::string name);

  /// A copy under another name; Copy keeps the original's, where Engine::Instantiate appends "(Clone)".
  static Engine::SceneObject& InstantiateWithName(const Engine::SceneObject& original, std::string name);
  /// At a place in the world, where it wakes.
  static Engine::SceneObject& InstantiateWithName(const Engine::SceneObject& original, std::string name,
                                                  Engine::Vec3 position, Engine::Rotation rotation);
  static Engine::SceneObject& Copy(const Engine::SceneObject& original) {
    return InstantiateWithName(original, original.Name);
  }

  /// Returns the object, and logs an error with the optional message if it is null.
  ///
  ///   if (!EnjinObjectExtensions::BreakIfNull(_board, "level {0}", level)) return;
  template <class T, class... Values>
  static T* BreakIfNull(T* object, std::string_view optionalMessage = {}, const Values&... formatArgs) {
    if (!object) LogE(NullMessage(Engine::NameOf<T>(), Engine::Format(optionalMessage, formatArgs...)));
    return object;
  }
  /// The same as a warning.
  template <class T, class... Values>
  static T* LogIfNull(T* object, std::string_view optionalMessage = {}, const Values&... formatArgs) {
    if (!object) LogW(NullMessage(Engine::NameOf<T>(), Engine::Format(optionalMessage, formatArgs...)));
    return object;
  }
  template <class T>
  static T* GetComponentBreakIfNull(const Engine::SceneObject& object) {
    return BreakIfNull(object.GetComponent<T>(), "This SceneObject requires a component of type {0}",
                       Engine::Type::Of<T>().ShortName());
  }

 private:
  static std::string NullMessage(std::string_view type, std::string_view message);
};

}  // namespace Veltrane
