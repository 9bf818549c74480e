#pragma once

#include "framework/core/services/installer.h"
#include "framework/vendors/helpshift/helpshift_settings.h"

namespace Veltrane {

/// Makes the vendor's kit the game's customer support. Only a phone's build lists it: elsewhere its empty variant would
/// displace the support page.
class HelpshiftInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool UseEmpty = false;
    InstallData InstallSettings;
    APIData APISettings;
  };

  static void Describe(Engine::TypeBuilder<HelpshiftInstaller>& type);
  SettingsData Settings;

  static bool IsHelpshiftSupported();
  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
