/*
 * Turns the designers' settings into the bindings that decide which backend is used.
 * InstallBindings picks the production name for the running platform, gives it to a storage, and
 * binds BackendEnvironment with the configured list. Initialize later resolves that binding. The
 * remaining methods only read Settings, on behalf of editing tools.
 */
#include "framework/core/environment/backend_environments_installer.h"

#include <algorithm>

#include "engine/device/device.h"
#include "framework/core/container/container_extensions.h"
#include "framework/core/environment/backend_environment.h"

namespace Veltrane {

void BackendEnvironmentsInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("persistsSelection", &SettingsData::PersistsSelection)
      .Field("dynamicEnvironmentUrls", &SettingsData::DynamicEnvironmentUrls)
      .Field("environments", &SettingsData::Environments);
}

void BackendEnvironmentsInstaller::DefaultEnvironmentsData::Describe(
    Engine::TypeBuilder<DefaultEnvironmentsData>& type) {
  type.Field("iosProductionEnvironment", &DefaultEnvironmentsData::IosProductionEnvironment)
      .Field("androidProductionEnvironment", &DefaultEnvironmentsData::AndroidProductionEnvironment)
      .Field("commonProductionEnvironment", &DefaultEnvironmentsData::CommonProductionEnvironment)
      .Field("defaultEnvironment", &DefaultEnvironmentsData::DefaultEnvironment);
}

// Returns a reference into this struct, so a caller that outlives it must copy the name.
const std::string& BackendEnvironmentsInstaller::DefaultEnvironmentsData::CurrentProductionEnvironment() const {
  switch (Engine::Device::Get().Platform) {
    case Engine::Platform::iPhone:
      return IosProductionEnvironment;
    case Engine::Platform::Android:
      return AndroidProductionEnvironment;
    default:
      return CommonProductionEnvironment;
  }
}

void BackendEnvironmentsInstaller::Describe(Engine::TypeBuilder<BackendEnvironmentsInstaller>& type) {
  type.Base<Installer>()
      .Mark(InstallerUsage{InstallerOptions::GlobalByDefault})
      .Mark(InstallerCategory{"Core"})
      .Field("settings", &BackendEnvironmentsInstaller::Settings)
      .Field("defaults", &BackendEnvironmentsInstaller::Defaults);
}

void BackendEnvironmentsInstaller::InstallBindings(IBindingContainer& container) {
  // Both are references into Defaults, but the lambdas below capture them as copies, so the
  // storage gets the names as they were at installation.
  const std::string& production = Defaults.CurrentProductionEnvironment();
  const std::string& development = Defaults.DefaultEnvironment;
  // Both storages take the same two names and differ only in whether a selection is kept.
  if (Settings.PersistsSelection) {
    Bind<IBackendEnvironmentStorage>(container).ToMethod([production, development] {
      return std::make_shared<PersistentBackendEnvironmentStorage>(production, development);
    });
  } else {
    Bind<IBackendEnvironmentStorage>(container).ToMethod([production, development] {
      return std::make_shared<DefaultBackendEnvironmentStorage>(production, development);
    });
  }
  // The list is copied too: later edits to Settings.Environments do not reach the bound object.
  Bind<BackendEnvironment>(container).ToMethod(
      [environments = Settings.Environments] { return std::make_shared<BackendEnvironment>(environments); });
  // The interface goes through the concrete binding, so the construction above is written only
  // once.
  Bind<IBackendEnvironment>(container).ToLookup<BackendEnvironment>();
  Bind<IInitializable>(container).ToInstance(this);
}

void BackendEnvironmentsInstaller::Initialize(IResolutionContainer& container) {
  // The result is dropped; the call is there to have the environment resolved during
  // initialization.
  Resolve<BackendEnvironment>(container);
}

std::vector<std::string> BackendEnvironmentsInstaller::GetEnvironments() const {
  std::vector<std::string> names;
  // Keeps the order of the settings and any repeated names, unlike BackendEnvironment, which drops
  // repeats.
  for (const Environment& environment : Settings.Environments) names.push_back(environment.Name);
  return names;
}

bool BackendEnvironmentsInstaller::ValidateProductionEnvironments(const std::string& name, std::string& message) const {
  // Finds the first entry of that name, which is also the one BackendEnvironment keeps. With the
  // initial settings "Production" passes, "Development" has the wrong type and "QA" is not
  // defined.
  const auto found = std::ranges::find(Settings.Environments, name, &Environment::Name);
  message.clear();
  if (found == Settings.Environments.end()) {
    message = "'" + name + "' environment is not defined";
  } else if (found->Type != EnvironmentType::Production) {
    message = "'" + name + "' environment is not a production environment";
  }
  return message.empty();
}

}  // namespace Veltrane
