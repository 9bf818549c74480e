/*
 * Adds the debug installer and the overlay component to the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/core/debug/login_debug_info_installer.h"
#include "framework/core/debug/login_debug_info_ui.h"

namespace Veltrane {

void RegisterCoreDebugTypes() {
  Engine::ListClasses<LoginDebugInfoInstaller, LoginDebugInfoUI>();
}

}  // namespace Veltrane
