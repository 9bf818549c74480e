/*
 * Lists BaseInstaller with the engine's classes through one registration function.
 */
#include "engine/scene/class_list.h"
#include "framework/core/base/base_installer.h"

namespace Veltrane {

void RegisterCoreBaseTypes() {
  Engine::ListClasses<BaseInstaller>();
}

}  // namespace Veltrane
