/*
 * Enters TextureLoadController into the engine's class list when called.
 */
#include "engine/scene/class_list.h"
#include "framework/assets/textures/texture_load_controller.h"

namespace Veltrane {

void RegisterAssetsTexturesTypes() {
  Engine::ListClasses<TextureLoadController>();
}

}  // namespace Veltrane
