#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/layout/rect_transform.h"

namespace Zelkin {

class ComponentExtensions {
 public:
  template <class T>
  static bool HasComponent(const Engine::SceneObject& object) {
    return object.GetComponent<T>() != nullptr;
  }
  template <class T>
  static bool HasComponent(const Engine::Component& component) {
    return HasComponent<T>(component.Host());
  }

  // One part of a position in the world
  static void SetX(Engine::Transform& transform, float x) {
    transform.SetPosition({x, transform.Position().Y, transform.Position().Z});
  }
  static void SetY(Engine::Transform& transform, float y) {
    transform.SetPosition({transform.Position().X, y, transform.Position().Z});
  }
  static void SetZ(Engine::Transform& transform, float z) {
    transform.SetPosition({transform.Position().X, transform.Position().Y, z});
  }

  static void SetSizeDeltaX(Engine::RectTransform& rect, float x) { rect.SetSizeDelta({x, rect.SizeDelta().Y}); }
  static void SetSizeDeltaY(Engine::RectTransform& rect, float y) { rect.SetSizeDelta({rect.SizeDelta().X, y}); }

  /// Hangs objects, or those of components, below a transform; they keep their places in the world.
  template <class Children = std::initializer_list<Engine::SceneObject*>>
  static void AddChildren(Engine::Transform& transform, const Children& children) {
    for (auto& child : children) child->Transform().SetParent(&transform);
  }

  /// Moves the children to the middle of the world; recursively, all below them too.
  static void ResetChildPositions(Engine::Transform& transform, bool recursive = false) {
    for (const auto& child : transform.Children()) {
      child->SetPosition({});
      if (recursive) ResetChildPositions(*child, true);
    }
  }
};

}  // namespace Zelkin
