/*
 * Adds the loading controller and the loading installer to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/loading/loading_controller.h"
#include "framework/loading/loading_installer.h"

namespace Veltrane {

void RegisterLoadingTypes() {
  Engine::ListClasses<LoadingController, LoadingInstaller>();
}

}  // namespace Veltrane
