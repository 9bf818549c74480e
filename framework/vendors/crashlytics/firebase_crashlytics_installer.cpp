/*
 * Chooses the crash service for the running platform. InstallBindings binds either the empty
 * variant alone or the real service with its platform part and its breadcrumbs. Initialize then
 * creates the real one, which begins the dependency check.
 */
#include "framework/vendors/crashlytics/firebase_crashlytics_installer.h"

#include "engine/device/device.h"
#include "framework/core/container/container_extensions.h"
#include "framework/vendors/crashlytics/firebase_crashlytics.h"
#include "framework/vendors/crashlytics/firebase_crashlytics_events.h"

namespace Veltrane {

void FirebaseCrashlyticsInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useEmpty", &SettingsData::UseEmpty);
}

void FirebaseCrashlyticsInstaller::Describe(Engine::TypeBuilder<FirebaseCrashlyticsInstaller>& type) {
  type.Base<Installer>().Field("settings", &FirebaseCrashlyticsInstaller::Settings);
}

void FirebaseCrashlyticsInstaller::InstallBindings(IBindingContainer& container) {
  const Engine::Platform platform = Engine::Device::Get().Platform;
  if (Settings.UseEmpty || platform == Engine::Platform::Other) {
    // Returning here also skips the IInitializable binding below, as the empty variant has nothing
    // to start.
    return BindDefault<IFirebaseCrashlytics>(container).ToSingle<EmptyFirebaseCrashlytics>();
  }
  if (platform == Engine::Platform::Android) {
    Bind<IPlatformFirebaseCrashlytics>(container).ToSingle<AndroidFirebaseCrashlytics>();
  } else {
    Bind<IPlatformFirebaseCrashlytics>(container).ToSingle<IosFirebaseCrashlytics>();
  }
  Bind<FirebaseCrashlytics>(container).ToSingle<FirebaseCrashlytics>();
  // The lookups lead to the one FirebaseCrashlytics binding, so the object that is disposed is the
  // one that listens.
  Bind<IFirebaseCrashlytics>(container).ToLookup<FirebaseCrashlytics>();
  Bind<ICrashTypeSource>(container).ToLookup<FirebaseCrashlytics>();
  Bind<IDisposable>(container).ToLookup<FirebaseCrashlytics>();
  Bind<IFirebaseCrashlyticsEvents>(container).ToSingle<FirebaseCrashlyticsEvents>();
  Bind<IInitializable>(container).ToInstance(this);
}

void FirebaseCrashlyticsInstaller::Initialize(IResolutionContainer& container) {
  // The result is dropped on purpose: resolving is what creates the service and runs its Init.
  Resolve<IFirebaseCrashlytics>(container);
}

}  // namespace Veltrane
