/*
 * Registers the consent installer's class with the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/backend/consent/ad_tracking_installer.h"

namespace Veltrane {

void RegisterBackendConsentTypes() {
  Engine::ListClasses<AdTrackingInstaller>();
}

}  // namespace Veltrane
