/*
 * Holds the steps behind InstantiateElement that need no template, and the walk that activates an
 * object's ancestors.
 */
#include "game/board/travel/transform_extension.h"

#include "framework/util/log/log.h"

namespace Zelkin {

void TransformExtension::ActivateHierarchy(Engine::Transform& transform) {
  // The walk can end at the first active object, since whatever is above that one is active too.
  for (Engine::Transform* at = &transform; at && !at->Host().IsActive(); at = at->Parent()) at->Host().SetActive(true);
}

void TransformExtension::ReportNoParent() {
  LogE("Error: Trying to instantiate an element with a null parent. It will instantiate at the root of hierarchy");
}

void TransformExtension::Settle(Engine::SceneObject& copy) {
  copy.Transform().SetLocalPosition({});
  copy.Transform().SetLocalScale({1, 1, 1});
  copy.SetActive(true);
}

}  // namespace Zelkin
