#include "framework/platform/hardware_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/platform/hardware/android/android_app_info.h"
#include "framework/platform/hardware/android/android_device_info.h"
#include "framework/platform/hardware/android/android_native_utils.h"
#include "framework/platform/hardware/android/android_system_info.h"
#include "framework/platform/hardware/app_store_settings.h"
#include "framework/platform/hardware/enjin/empty_memory_info.h"
#include "framework/platform/hardware/enjin/empty_native_utils.h"
#include "framework/platform/hardware/enjin/empty_storage_info.h"
#include "framework/platform/hardware/enjin/enjin_app_info.h"
#include "framework/platform/hardware/enjin/enjin_device_info.h"
#include "framework/platform/hardware/enjin/enjin_network_info.h"
#include "framework/platform/hardware/ios/ios_app_info.h"
#include "framework/platform/hardware/ios/ios_device_info.h"
#include "framework/platform/hardware/ios/ios_system_info.h"

namespace Veltrane {

namespace {
template <class NativeUtils, class DeviceInfo, class MemoryInfo, class StorageInfo, class NetworkInfo>
void BindVariants(IBindingContainer& container) {
  BindDefault<INativeUtils>(container).ToSingle<NativeUtils>();
  BindDefault<IDeviceInfo>(container).ToSingle<DeviceInfo>();
  BindDefault<IMemoryInfo>(container).ToSingle<MemoryInfo>();
  BindDefault<IStorageInfo>(container).ToSingle<StorageInfo>();
  BindDefault<INetworkInfo>(container).ToSingle<NetworkInfo>();
}
}  // namespace

void HardwareInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("storeId", &SettingsData::StoreId)
      .Field("appShortVersion", &SettingsData::AppShortVersion)
      .Field("storageAnalyzer", &SettingsData::StorageAnalyzer);
}

void HardwareInstaller::Describe(Engine::TypeBuilder<HardwareInstaller>& type) {
  type.Base<Installer>()
      .Mark(InstallerUsage{InstallerOptions::ForceGlobal})
      .Mark(InstallerCategory{"Core"})
      .Field("settings", &HardwareInstaller::Settings);
}

void HardwareInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IStorageAnalyzer>(container).ToMethod([self = Engine::Share(this)] { return self->CreateStorageAnalyzer(); });
  switch (Engine::Device::Get().Platform) {
    case Engine::Platform::Android:
      BindVariants<AndroidNativeUtils, AndroidDeviceInfo, AndroidMemoryInfo, AndroidStorageInfo, AndroidNetworkInfo>(
          container);
      BindDefault<IAppInfo>(container).ToSingle<AndroidAppInfo>();
      break;
    case Engine::Platform::iPhone:
      BindVariants<EmptyNativeUtils, IosDeviceInfo, IosMemoryInfo, IosStorageInfo, IosNetworkInfo>(container);
      BindDefault<IAppInfo>(container).ToMethod(&CreateIosAppInfo);
      break;
    case Engine::Platform::Other:
      BindVariants<EmptyNativeUtils, EnjinDeviceInfo, EmptyMemoryInfo, EmptyStorageInfo, EnjinNetworkInfo>(container);
      BindDefault<IAppInfo>(container).ToSingle<EnjinAppInfo>(
          [self = Engine::Share(this)](IResolutionContainer& services, EnjinAppInfo& info) {
            self->SetupEnjinAppInfo(services, info);
          });
      break;
  }
}

std::shared_ptr<StorageAnalyzer> HardwareInstaller::CreateStorageAnalyzer() const {
  return std::make_shared<StorageAnalyzer>(Settings.StorageAnalyzer);
}

std::shared_ptr<IosAppInfo> HardwareInstaller::CreateIosAppInfo() {
  const auto settings = BuildTimeSettings::Load<AppStoreSettings>();
  return std::make_shared<IosAppInfo>(settings ? settings->AppStoreAppId : "");
}

void HardwareInstaller::SetupEnjinAppInfo(IResolutionContainer&, EnjinAppInfo& info) {
  if (!Settings.StoreId.empty()) info.SetStoreId(Settings.StoreId);
  if (!Settings.AppShortVersion.empty()) info.SetShortVersion(Settings.AppShortVersion);
}

}  // namespace Veltrane
