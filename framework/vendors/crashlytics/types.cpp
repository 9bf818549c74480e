/*
 * Adds the crash installer to the engine's list of classes.
 */
#include "engine/scene/class_list.h"
#include "framework/vendors/crashlytics/firebase_crashlytics_installer.h"

namespace Veltrane {

void RegisterVendorsCrashlyticsTypes() {
  Engine::ListClasses<FirebaseCrashlyticsInstaller>();
}

}  // namespace Veltrane
