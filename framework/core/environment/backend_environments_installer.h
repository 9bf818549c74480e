/*
 * Declares the settings that list the backend's environments and the installer that puts them to
 * use. SettingsData holds the records themselves, while DefaultEnvironmentsData holds only names
 * that are looked up among them. Renaming a record therefore means changing the names that refer
 * to it.
 */
#pragma once

#include "framework/core/environment/environment.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

/// Lists the backend's deployments and binds IBackendEnvironment, which chooses among them.
class BackendEnvironmentsInstaller final : public Installer, public IInitializable {
 public:
  static constexpr const char* DefaultDevelopmentName = "Development";
  static constexpr const char* DefaultProductionName = "Production";
  static constexpr const char* DefaultDevelopmentUrl = "dev.backend.example.com";
  static constexpr const char* DefaultProductionUrl = DefaultDevelopmentUrl;

  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    // When true, a choice made in a debug build is stored in the preferences; when false,
    // Selected() stays empty.
    bool PersistsSelection = false;
    std::vector<std::string> DynamicEnvironmentUrls;
    // The names here are the constants that the defaults below use, so a fresh installer resolves
    // without setup.
    std::vector<Environment> Environments = {
        {DefaultDevelopmentName, EnvironmentType::Development, DefaultDevelopmentUrl, false},
        {DefaultProductionName, EnvironmentType::Production, DefaultProductionUrl, true}};
  };
  /// Names of environments.
  struct DefaultEnvironmentsData {
    static void Describe(Engine::TypeBuilder<DefaultEnvironmentsData>& type);
    // A default name that matches no record yields the empty record when nothing is forced or
    // selected.
    std::string IosProductionEnvironment = DefaultProductionName;
    std::string AndroidProductionEnvironment = DefaultProductionName;
    std::string CommonProductionEnvironment = DefaultDevelopmentName;  // on every other platform
    std::string DefaultEnvironment = DefaultDevelopmentName;           // in debug builds

    const std::string& CurrentProductionEnvironment() const;
  };

  static void Describe(Engine::TypeBuilder<BackendEnvironmentsInstaller>& type);
  SettingsData Settings;
  DefaultEnvironmentsData Defaults;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;

  // For the tools that edit the settings
  std::vector<std::string> GetEnvironments() const;
  // On success message is left empty, whatever it held before.
  bool ValidateProductionEnvironments(const std::string& name, std::string& message) const;
};

}  // namespace Veltrane
