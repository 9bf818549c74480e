/*
 * Passes four backend classes, among them the services installer and the sync indicator, to the
 * engine's class list in one call.
 */
#include "engine/scene/class_list.h"
#include "framework/backend/backend_services_installer.h"
#include "framework/backend/backend_settings.h"
#include "framework/backend/connectivity/hud_sync_indicator.h"
#include "framework/backend/local_backend_installer.h"

namespace Veltrane {

void RegisterBackendTypes() {
  Engine::ListClasses<BackendServicesInstaller, BackendSettings, HUDSyncIndicator, LocalBackendInstaller>();
}

}  // namespace Veltrane
