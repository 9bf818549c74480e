/*
 * Walks scene-object hierarchies to switch, find, name and remove objects. The bulk operations
 * gather the matching components from the whole subtree and then act on each one, while the search
 * for a single child and the camera lookup are handed to TransformExtension and CameraExtension.
 */
#include "framework/data/scene/scene_object_extension.h"

#include "engine/ui/canvas/collider.h"
#include "framework/data/scene/camera_extension.h"
#include "framework/data/scene/transform_extension.h"

namespace Veltrane {

using Engine::SceneObject;
using Engine::Transform;

void SceneObjectExtension::SetRecursiveActive(SceneObject& object, bool active) {
  // Passing true keeps inactive objects in the list; without it, switching a subtree on would miss
  // the ones that are off.
  for (Transform* transform : object.GetComponentsInChildren<Transform>(true)) transform->Host().SetActive(active);
}

void SceneObjectExtension::SetRecursiveColliderActive(SceneObject& object, bool active) {
  // The flag is set on the BoxCollider components, so the active flags of their objects stay as
  // they are.
  for (auto* collider : object.GetComponentsInChildren<Engine::BoxCollider>(true)) collider->SetEnabled(active);
}

Engine::Camera* SceneObjectExtension::GetRenderingCamera(const SceneObject& object) {
  return CameraExtension::GetRenderingCameraByLayer(object.Layer);
}

SceneObject* SceneObjectExtension::GetChildRecursive(SceneObject& object, std::string_view name) {
  const Transform* found = TransformExtension::GetChildRecursive(object.Transform(), name);
  return found ? &found->Host() : nullptr;
}

void SceneObjectExtension::GetChildrenRecursive(SceneObject& object, std::string_view name,
                                                std::vector<SceneObject*>& outList) {
  // Matches are appended and outList is not cleared, so one list can collect the results of
  // several searches.
  for (Transform* transform : object.GetComponentsInChildren<Transform>(true)) {
    if (transform->Host().Name == name) outList.push_back(&transform->Host());
  }
}

void SceneObjectExtension::GetChildrenWithTagRecursive(SceneObject& object, std::string_view tag,
                                                       std::vector<SceneObject*>& outList) {
  for (Transform* transform : object.GetComponentsInChildren<Transform>(true)) {
    if (transform->Host().Tag == tag) outList.push_back(&transform->Host());
  }
}

std::string SceneObjectExtension::GetFullPath(const SceneObject& object) {
  const Transform* parent = object.Transform().Parent();
  // Recursion ends at the root, which has no parent and yields "/Root"; each level below then adds
  // its own part, such as "/Panel".
  return (parent ? GetFullPath(parent->Host()) : "") + "/" + object.Name;
}

void SceneObjectExtension::RemoveChildren(SceneObject& object, bool includeInactive) {
  for (const auto& child : std::vector(object.Transform().Children())) {  // a child's hook may change the list
    if (!includeInactive && !child->Host().IsActive()) continue;
    child->Host().SetActive(false);  // now, so that nothing switches its components on again before it is destroyed
    Engine::Destroy(&child->Host());
  }
}

}  // namespace Veltrane
