/*
 * Casts the object's transform unchecked, relying on TransformKind to have asked for a
 * RectTransform.
 */
#include "engine/ui/layout/ui_component.h"

namespace Engine {

RectTransform& UiComponent::RectTransform() const {
  return static_cast<Engine::RectTransform&>(Transform());
}

const Type* UiComponent::TransformKind() const {
  return &Type::Of<Engine::RectTransform>();
}

}  // namespace Engine
