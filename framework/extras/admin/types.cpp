/*
 * Hands the admin button and the admin installer to the engine's class list in a single call.
 */
#include "engine/scene/class_list.h"
#include "framework/extras/admin/admin_panel_button.h"
#include "framework/extras/admin/admin_panel_installer.h"

namespace Veltrane {

void RegisterExtrasAdminTypes() {
  Engine::ListClasses<AdminPanelButton, AdminPanelInstaller>();
}

}  // namespace Veltrane
