#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds the texts and their manager. The languages are set in content/settings/LocalizationSettings.json.
class LocaleInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool UseAlwaysDeviceLanguage = true;
    float DownloadTimeout = 20;  // seconds
  };

  static void Describe(Engine::TypeBuilder<LocaleInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
