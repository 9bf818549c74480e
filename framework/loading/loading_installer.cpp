/*
 * Binds the loading services into the container and passes the installer's settings on to the
 * loading manager. One LoadingManager stands behind several interfaces, so login errors, login
 * data and linking requests all reach the object that runs the loading sequence. The global error
 * handler is bound beside it and hooked up to the event tracker and the command queue.
 */
#include "framework/loading/loading_installer.h"

#include "framework/backend/events/event_tracker.h"
#include "framework/backend/sync/command_queue.h"
#include "framework/core/container/container_extensions.h"
#include "framework/loading/errors/global_error_handler.h"
#include "framework/loading/loading_manager.h"
#include "framework/util/log/debug_utils.h"

namespace Veltrane {

namespace {
// Service must have a matching GlobalErrorHandlerExtensions::Setup overload; the overload chosen
// decides which of its errors lead to a popup.
template <class Service>
void ShowErrorsOf(IBindingContainer& container) {
  Listen<IGlobalErrorHandler, Service>(container).Then(
      [](IResolutionContainer&, IGlobalErrorHandler& handler, Service& service) {
        GlobalErrorHandlerExtensions::Setup(handler, service);
      });
}
}  // namespace

void LoadingInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("targetFrameRate", &SettingsData::TargetFrameRate)
      .Field("retriesToShowSupportButton", &SettingsData::RetriesToShowSupportButton)
      .Field("operationFinishDelay", &SettingsData::OperationFinishDelay)
      .Field("linkingOperationIsBlocking", &SettingsData::LinkingOperationIsBlocking)
      .Field("sceneGroup", &SettingsData::SceneGroup);
}

void LoadingInstaller::Describe(Engine::TypeBuilder<LoadingInstaller>& type) {
  type.Base<Installer>()
      .Mark(InstallerUsage{InstallerOptions::ForceGlobal})
      .Mark(InstallerCategory{"Core"})
      .Field("settings", &LoadingInstaller::Settings);
}

void LoadingInstaller::InstallBindings(IBindingContainer& container) {
  // Tagged so that this bool is not confused with other bool bindings; the error handler's setup
  // below resolves it by the same tag.
  Bind<bool>(container, DebugHandlingTag).ToInstance(DebugUtils::IsDebugBuild());
  BindDefault<IGlobalErrorHandler>(container).ToSingle<GlobalErrorHandler>(
      [](IResolutionContainer& services, GlobalErrorHandler& handler) {
        handler.SetDebug(*Resolve<bool>(services, DebugHandlingTag));
      });
  Bind<LoadingManager>(container).ToSingle<LoadingManager>(
      [settings = Settings](IResolutionContainer&, LoadingManager& manager) {
        // The frame rate is a global engine setting, applied as part of the manager's setup rather
        // than while bindings are installed.
        Engine::Time::SetTargetFrameRate(settings.TargetFrameRate);
        manager.RetriesToShowSupportButton = settings.RetriesToShowSupportButton;
        manager.LinkingOperationIsBlocking = settings.LinkingOperationIsBlocking;
        manager.SceneGroup = settings.SceneGroup;
        manager.OperationFinishDelay = settings.OperationFinishDelay;
      });
  // These are lookups, not new singles: each interface must lead to the same manager, or its
  // listeners would work on separate state.
  Bind<ILoadingManager>(container).ToLookup<LoadingManager>();
  Bind<ILoginErrorListener>(container).ToLookup<LoadingManager>();
  Bind<ILoginDataListener>(container).ToLookup<LoadingManager>();
  Bind<ILinkingHandler>(container).ToLookup<LoadingManager>();
  ShowErrorsOf<IEventTracker>(container);
  ShowErrorsOf<ICommandQueue>(container);
}

}  // namespace Veltrane
