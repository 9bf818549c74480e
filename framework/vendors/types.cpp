/*
 * Adds the installers for analytics, crash reports and customer support to the engine's list of
 * classes in one call.
 */
#include "engine/scene/class_list.h"
#include "framework/vendors/analytics/firebase_analytics_installer.h"
#include "framework/vendors/crashlytics/firebase_crashlytics_installer.h"
#include "framework/vendors/helpshift/helpshift_installer.h"

namespace Veltrane {

void RegisterVendorsTypes() {
  Engine::ListClasses<FirebaseAnalyticsInstaller, FirebaseCrashlyticsInstaller, HelpshiftInstaller>();
}

}  // namespace Veltrane
