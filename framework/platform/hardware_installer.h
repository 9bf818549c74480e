#pragma once

#include "framework/core/services/installer.h"
#include "framework/platform/hardware/storage/storage_analyzer.h"

namespace Veltrane {

class EnjinAppInfo;
class IosAppInfo;

/// Binds the information on device, app, memory, storage and network, and the native utilities, each in the variant of
/// the platform that the engine reports.
class HardwareInstaller final : public Installer {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    std::string StoreId;  // these two replace the engine's values, off the phones
    std::string AppShortVersion;
    StorageAnalyzerConfig StorageAnalyzer;
  };

  static void Describe(Engine::TypeBuilder<HardwareInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;

 private:
  std::shared_ptr<StorageAnalyzer> CreateStorageAnalyzer() const;
  static std::shared_ptr<IosAppInfo> CreateIosAppInfo();
  void SetupEnjinAppInfo(IResolutionContainer& container, EnjinAppInfo& info);
};

}  // namespace Veltrane
