#include "engine/types.h"

#include "engine/files/resources.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"

namespace Engine {

void RegisterTypes() {
  Type::Of<Asset>();
  Type::Of<TextAsset>();
  Type::Of<Component>();
  Type::Of<SceneObject>();
  Type::Of<Transform>();
  AddTemplateReader();
}

}  // namespace Engine
