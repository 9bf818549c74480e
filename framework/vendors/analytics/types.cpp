/*
 * Puts the analytics installer on the engine's class list when called.
 */
#include "engine/scene/class_list.h"
#include "framework/vendors/analytics/firebase_analytics_installer.h"

namespace Veltrane {

void RegisterVendorsAnalyticsTypes() {
  Engine::ListClasses<FirebaseAnalyticsInstaller>();
}

}  // namespace Veltrane
