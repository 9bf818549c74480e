/*
 * Hands the admin panel's button and installer classes to the engine's class list in one call.
 */
#include "engine/scene/class_list.h"
#include "framework/tools/admin/admin_panel_button.h"
#include "framework/tools/admin/admin_panel_installer.h"

namespace Veltrane {

void RegisterToolsAdminTypes() {
  Engine::ListClasses<AdminPanelButton, AdminPanelInstaller>();
}

}  // namespace Veltrane
