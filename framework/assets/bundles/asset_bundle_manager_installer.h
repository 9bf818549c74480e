#pragma once

#include "framework/assets/bundles/asset_bundle_settings.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds the bundle client, set up for the server of the current backend environment.
class AssetBundleManagerInstaller final : public Installer {
 public:
  using SettingsData = AssetBundleSettings;
  static void Describe(Engine::TypeBuilder<AssetBundleManagerInstaller>& type);

  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
