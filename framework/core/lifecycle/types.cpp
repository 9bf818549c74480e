/*
 * Lists the application events installer with the engine's classes.
 */
#include "engine/scene/class_list.h"
#include "framework/core/lifecycle/app_events_installer.h"

namespace Veltrane {

void RegisterCoreLifecycleTypes() {
  Engine::ListClasses<AppEventsInstaller>();
}

}  // namespace Veltrane
