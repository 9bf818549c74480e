#pragma once

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds IFirebaseCrashlytics; off the phones, which alone have the kit, its empty variant.
class FirebaseCrashlyticsInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool UseEmpty = false;
  };

  static void Describe(Engine::TypeBuilder<FirebaseCrashlyticsInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
