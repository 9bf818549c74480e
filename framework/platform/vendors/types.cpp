/*
 * Registers the installers of the vendor integrations, for analytics, crash reports and support,
 * in the engine's class list with a single call.
 */
#include "engine/scene/class_list.h"
#include "framework/platform/vendors/analytics/firebase_analytics_installer.h"
#include "framework/platform/vendors/crashlytics/firebase_crashlytics_installer.h"
#include "framework/platform/vendors/helpshift/helpshift_installer.h"

namespace Veltrane {

void RegisterPlatformVendorsTypes() {
  Engine::ListClasses<FirebaseAnalyticsInstaller, FirebaseCrashlyticsInstaller, HelpshiftInstaller>();
}

}  // namespace Veltrane
