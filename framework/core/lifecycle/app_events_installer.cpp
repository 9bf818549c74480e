/*
 * Sets up the application events: one AppEvents, the controller that feeds it on the current
 * platform, the restarter and the subscription of listeners. InstallBindings only declares these;
 * Initialize then resolves the controller, the subscriber and, if enabled, the restart service,
 * none of which has to be requested by another service first.
 */
#include "framework/core/lifecycle/app_events_installer.h"

#include "engine/device/device.h"
#include "framework/core/appevents/app_event_listeners.h"
#include "framework/core/appevents/background_restart_service.h"
#include "framework/core/appevents/restarter.h"
#include "framework/core/lifecycle/android_app_events_controller.h"
#include "framework/core/lifecycle/ios_app_events_controller.h"
#include "framework/core/services/engine_bindings.h"

namespace Veltrane {

namespace {

// Binds one platform's controller and makes it available as AppEventsController as well, so that
// Initialize can resolve it without knowing the platform.
template <class Controller>
void BindController(IBindingContainer& container) {
  // The setup hands over Events, which the controllers dereference without a null check.
  BindEnjinComponent<Controller>(container).WithSetup(
      [](IResolutionContainer& services, Controller& controller) { controller.Events = Resolve<AppEvents>(services); });
  Bind<AppEventsController>(container).ToLookup<Controller>();
}

void BindPlatformController(IBindingContainer& container) {
  // There is no default case: a new platform needs its own case, or no AppEventsController is
  // bound and Initialize has nothing to resolve.
  switch (Engine::Device::Get().Platform) {
    case Engine::Platform::Android:
      return BindController<AndroidAppEventsController>(container);
    case Engine::Platform::iPhone:
      return BindController<IosAppEventsController>(container);
    case Engine::Platform::Other:
      return BindController<EnjinAppEventsController>(container);
  }
}

// Connects one listener interface to the subscriber. The hook subscribes a listener through the
// overload of Subscribe for its type, so each interface needs its own call in InstallBindings.
template <class Listener>
void SubscribeAll(IBindingContainer& container) {
  Listen<Listener>(container).Then([](IResolutionContainer& services, Listener& listener) {
    Resolve<AppEventSubscriber>(services)->Subscribe(listener);
  });
  CreateAtStart<Listener>(container);
}

}  // namespace

void AppEventsInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("autoRestart", &SettingsData::AutoRestart).Field("backgroundTime", &SettingsData::BackgroundTime);
}

void AppEventsInstaller::Describe(Engine::TypeBuilder<AppEventsInstaller>& type) {
  type.Base<Installer>()
      .Mark(InstallerUsage{InstallerOptions::ForceGlobal})
      .Mark(InstallerCategory{"Core"})
      .Field("settings", &AppEventsInstaller::Settings);
}

void AppEventsInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  Bind<AppEvents>(container).ToSingle<AppEvents>();
  // These lookups all lead to the one AppEvents above. Separate instances would split the
  // controller that raises the events from the services that listen.
  Bind<IAppEventsInternal>(container).ToLookup<AppEvents>();
  Bind<IAppEvents>(container).ToLookup<AppEvents>();
  Bind<IDisposable>(container).ToLookup<AppEvents>();
  BindPlatformController(container);

  Bind<DefaultRestarter>(container).ToSingle<DefaultRestarter>();
  BindDefault<IRestarter>(container).ToLookup<DefaultRestarter>();
  // Initialize tests the same flag before it resolves the service, so the two conditions must stay
  // in step.
  if (Settings.AutoRestart) {
    Bind<BackgroundRestartService>(container).ToSingle<BackgroundRestartService>(
        [seconds = Settings.BackgroundTime](IResolutionContainer&, BackgroundRestartService& service) {
          service.SetMaxBackgroundTime(seconds);
        });
    BindDefault<IBackgroundRestartService>(container).ToLookup<BackgroundRestartService>();
  }

  Bind<AppEventSubscriber>(container).ToSingle<AppEventSubscriber>();
  SubscribeAll<IAfterGameWasLoadedListener>(container);
  SubscribeAll<IApplicationQuitListener>(container);
  SubscribeAll<IWillGoBackgroundListener>(container);
  SubscribeAll<IGameWasLoadedListener>(container);
  SubscribeAll<IGameWillRestartListener>(container);
  SubscribeAll<IMainTutorialFinishedListener>(container);
  SubscribeAll<IReceivedAppSourceListener>(container);
  SubscribeAll<IReceivedMemoryWarningListener>(container);
  SubscribeAll<IWasOnBackgroundListener>(container);
}

void AppEventsInstaller::Initialize(IResolutionContainer& container) {
  Resolve<AppEventsController>(container);
  Resolve<AppEventSubscriber>(container);  // complete before the first listener needs it
  if (Settings.AutoRestart) Resolve<IBackgroundRestartService>(container);
}

}  // namespace Veltrane
