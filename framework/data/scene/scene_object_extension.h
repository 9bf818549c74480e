#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/object/text.h"
#include "engine/scene/scene_object.h"
#include "framework/util/log/log.h"

namespace Engine {
class Camera;
}

namespace Veltrane {

/// Helpers for scene objects. Searches include the object itself and inactive objects, and visit parents before their
/// children.
class SceneObjectExtension {
 public:
  /// Sets the active flag of the object and of each descendant.
  static void SetRecursiveActive(Engine::SceneObject& object, bool active);
  /// Enables or disables every collider below.
  static void SetRecursiveColliderActive(Engine::SceneObject& object, bool active);

  /// The first enabled camera that shows the object's layer, or null.
  static Engine::Camera* GetRenderingCamera(const Engine::SceneObject& object);

  /// The first object of that name, or null.
  static Engine::SceneObject* GetChildRecursive(Engine::SceneObject& object, std::string_view name);
  static void GetChildrenRecursive(Engine::SceneObject& object, std::string_view name,
                                   std::vector<Engine::SceneObject*>& outList);
  static void GetChildrenWithTagRecursive(Engine::SceneObject& object, std::string_view tag,
                                          std::vector<Engine::SceneObject*>& outList);

  /// "/Root/Panel/Title"
  static std::string GetFullPath(const Engine::SceneObject& object);

  /// Destroys the children at the end of the frame.
  static void RemoveChildren(Engine::SceneObject& object, bool includeInactive = true);

  /// The component of a child that is found by its name or by a path of names.
  template <class T>
  static T* GetChildComponent(const Engine::SceneObject& object, std::string_view name) {
    const Engine::Transform* child = object.Transform().Find(name);
    return child ? child->Host().GetComponent<T>() : nullptr;
  }

  /// The nearest object with a T: this one or an ancestor.
  template <class T>
  static Engine::SceneObject* GetParentWithComponent(const Engine::SceneObject& object) {
    for (const Engine::Transform* at = &object.Transform(); at; at = at->Parent()) {
      if (at->Host().GetComponent<T>()) return &at->Host();
    }
    return nullptr;
  }
  /// Appends every T on the object and its ancestors.
  template <class T>
  static void GetObjectsOfTypeRecursiveUp(const Engine::SceneObject& object, std::vector<T*>& outList) {
    for (const Engine::Transform* at = &object.Transform(); at; at = at->Parent()) {
      const std::vector<T*> found = at->Host().GetComponents<T>();
      outList.insert(outList.end(), found.begin(), found.end());
    }
  }

  /// Like GetComponent, but logs an error if it is missing.
  template <class T>
  static T* GetSafeComponent(const Engine::SceneObject& object) {
    T* component = object.GetComponent<T>();
    if (!component) {
      LogE(Engine::Format("Expected to find component of type {0} but found none. {1}", Engine::NameOf<T>(),
                          object.Name),
           &object);
    }
    return component;
  }
};

}  // namespace Veltrane
