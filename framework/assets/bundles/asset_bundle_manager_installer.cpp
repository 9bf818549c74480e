/*
 * Declares the serialized fields of the bundle settings and binds a single manager that is
 * configured from them. When the container creates the manager, the callback hands over settings,
 * scheduler and coroutine runner, and Setup comes last.
 */
#include "framework/assets/bundles/asset_bundle_manager_installer.h"

#include "framework/assets/bundles/asset_bundle_manager.h"
#include "framework/core/container/container_extensions.h"
#include "framework/core/environment/backend_environment.h"
#include "framework/util/update/routines/coroutine_runner.h"

namespace Veltrane {

void AssetBundleEndpoint::Describe(Engine::TypeBuilder<AssetBundleEndpoint>& type) {
  type.Field("name", &AssetBundleEndpoint::Name)
      .Field("type", &AssetBundleEndpoint::Type)
      .Field("url", &AssetBundleEndpoint::Url);
}

void AssetBundleSettings::Describe(Engine::TypeBuilder<AssetBundleSettings>& type) {
  type.Field("integrationEndpoint", &AssetBundleSettings::IntegrationEndpoint)
      .Field("productionIosEndpoint", &AssetBundleSettings::ProductionIosEndpoint)
      .Field("productionAndroidEndpoint", &AssetBundleSettings::ProductionAndroidEndpoint)
      .Field("transformNamesToLowercase", &AssetBundleSettings::TransformNamesToLowercase);
}

void AssetBundleManagerInstaller::Describe(Engine::TypeBuilder<AssetBundleManagerInstaller>& type) {
  type.Base<Installer>()
      .Mark(InstallerUsage{InstallerOptions::GlobalByDefault})
      .Field("settings", &AssetBundleManagerInstaller::Settings);
}

void AssetBundleManagerInstaller::InstallBindings(IBindingContainer& container) {
  // The settings are captured by value, so later changes to the installer do not reach the
  // manager.
  Bind<AssetBundleManager>(container).ToSingle<AssetBundleManager>(
      [settings = Settings](IResolutionContainer& services, AssetBundleManager& manager) {
        // Must precede Setup, which takes the endpoint from Data.
        manager.Data = settings;
        manager.SetScheduler(Resolve<IUpdateScheduler>(services));
        manager.CoroutineRunner = Resolve<ICoroutineRunner>(services);
        const auto* backend = Resolve<BackendEnvironment>(services);
        // Without a backend environment the manager counts as in development and uses the
        // integration endpoint.
        manager.Setup(backend ? backend->Environment().Type : EnvironmentType::Development);
      });
  // Exposes the same manager as a disposable, so that whoever disposes of those services also ends
  // its operations.
  Bind<IDisposable>(container).ToLookup<AssetBundleManager>();
}

}  // namespace Veltrane
