#pragma once

#include "engine/scene/scene_object.h"

namespace Zelkin {

/// Elements of screens and boards, made from their templates.
class TransformExtension {
 public:
  /// A copy under a parent, in its middle and at its full size, active whatever the template is; null for a null template.
  ///
  ///   TileView* tile = TransformExtension::InstantiateElement(_tiles.Get(), _tileTemplate.Get());
  template <class T>
  static T* InstantiateElement(Engine::Transform* parent, const T* original) {
    if (!original) return nullptr;
    if (!parent) ReportNoParent();
    T& copy = Engine::Instantiate(*original, parent);
    Settle(copy.Host());
    return &copy;
  }

  /// Switches on whatever keeps the object from being active: itself and those above it.
  static void ActivateHierarchy(Engine::Transform& transform);

 private:
  static void ReportNoParent();
  static void Settle(Engine::SceneObject& copy);
};

}  // namespace Zelkin
