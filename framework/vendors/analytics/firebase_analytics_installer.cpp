/*
 * Binds the analytics services for the current platform and then brings the command listener to
 * life. InstallBindings must come first, since Initialize resolves what it has bound.
 */
#include "framework/vendors/analytics/firebase_analytics_installer.h"

#include "engine/device/device.h"
#include "framework/core/container/container_extensions.h"
#include "framework/vendors/analytics/external_analytics.h"

namespace Veltrane {

void FirebaseAnalyticsInstaller::Describe(Engine::TypeBuilder<FirebaseAnalyticsInstaller>& type) {
  type.Base<Installer>();
}

void FirebaseAnalyticsInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  if (Engine::Device::Get().Platform == Engine::Platform::Android) {
    Bind<IFirebaseAnalytics>(container).ToSingle<AndroidFirebaseAnalytics>();
  } else {
    BindDefault<IFirebaseAnalytics>(container).ToSingle<EmptyFirebaseAnalytics>();
  }
  Bind<ExternalAnalytics>(container).ToSingle<ExternalAnalytics>();
}

void FirebaseAnalyticsInstaller::Initialize(IResolutionContainer& container) {
  // Nothing else here asks for the listener, so the result is dropped: resolving it is what
  // creates it and gets its command registered.
  Resolve<ExternalAnalytics>(container);
}

}  // namespace Veltrane
