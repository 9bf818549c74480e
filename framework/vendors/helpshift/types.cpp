/*
 * Adds the support installer to the engine's list of classes.
 */
#include "engine/scene/class_list.h"
#include "framework/vendors/helpshift/helpshift_installer.h"

namespace Veltrane {

void RegisterVendorsHelpshiftTypes() {
  Engine::ListClasses<HelpshiftInstaller>();
}

}  // namespace Veltrane
