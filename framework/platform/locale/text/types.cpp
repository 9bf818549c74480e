/*
 * Makes the localized text component known to the engine and lets templates add it under "key".
 */
#include "engine/scene/class_list.h"
#include "engine/scene/template.h"
#include "framework/platform/locale/text/localized_text_mesh.h"

namespace Veltrane {

void RegisterPlatformLocaleTextTypes() {
  Engine::ListClasses<LocalizedTextMesh>();
  Engine::AddTemplateKey("key", Engine::Type::Of<LocalizedTextMesh>());
}

}  // namespace Veltrane
