/*
 * Lists the loading controller and the loading installer with the engine's classes.
 */
#include "engine/scene/class_list.h"
#include "framework/core/loading/loading_controller.h"
#include "framework/core/loading/loading_installer.h"

namespace Veltrane {

void RegisterCoreLoadingTypes() {
  Engine::ListClasses<LoadingController, LoadingInstaller>();
}

}  // namespace Veltrane
