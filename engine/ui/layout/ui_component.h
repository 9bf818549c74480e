#pragma once

#include "engine/scene/scene_object.h"
#include "engine/ui/layout/rect_transform.h"

namespace Engine {

/// A component that needs a RectTransform; one is added to its object if it is missing.
class UiComponent : public Component {
 public:
  static void Describe(TypeBuilder<UiComponent>& type) { type.Base<Component>(); }

  Engine::RectTransform& RectTransform() const;

 protected:
  const Type* TransformKind() const override;
};

}  // namespace Engine
