/*
 * Lets the modifiers on the parent change a new effect before its timed removal is set.
 */
#include "game/board/travel/transform_fx_extension.h"

namespace Zelkin {

void TransformFxExtension::Begin(Engine::Transform* parent, Engine::SceneObject& fx, float lifeTime) {
  if (parent) {
    for (IFxModifier* modifier : parent->Host().GetComponents<IFxModifier>()) modifier->ModifyFx(fx);
  }
  if (lifeTime > 0 && fx.IsActive()) Engine::Destroy(&fx, lifeTime);
}

}  // namespace Zelkin
