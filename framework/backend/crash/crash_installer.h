#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds the crash reporter and the exception reporter. Installed by the backend's installer.
class CrashInstaller final : public Engine::Object, public SubInstaller, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool UseEmpty = false;
    bool ErrorLogActive = true;
    bool ExceptionLogActive = true;
    bool ShowAlertViewInAdminPanelBuilds = true;
  };

  SettingsData Settings;

  /// True on a phone.
  static bool UseDeviceCrashReporter();

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
