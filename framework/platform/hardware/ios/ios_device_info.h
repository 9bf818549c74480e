#pragma once

#include "framework/platform/hardware/enjin/base_device_info.h"

namespace Veltrane {

class IosDeviceInfo final : public BaseDeviceInfo {
 public:
  static constexpr const char* UidKeychainItemId = "QVDeviceID";
  static constexpr const char* UidKeychainAccessGroup = "com.veltrane";
  IosDeviceInfo();

  std::string String() const override { return Read(_string, "QVEnjinHardwareGetDeviceString"); }
  std::string Uid() const override;
  std::string Platform() const override { return "ios"; }
  std::string PlatformVersion() const override {
    return Read(_platformVersion, "QVEnjinHardwareGetDevicePlatformVersion");
  }
  std::string Architecture() const override { return Read(_architecture, "QVEnjinHardwareGetDeviceArchitecture"); }
  std::string Language() const override { return Read(_language, "QVEnjinHardwareGetAppLanguage"); }
  std::string Country() const override { return Read(_country, "QVEnjinHardwareGetAppCountry"); }
  std::string AdvertisingId() const override;
  bool AdvertisingIdEnabled() const override;
  std::string VendorId() const override { return _vendorID; }
  bool Rooted() const override;
  /// iOS does not tell it: by the model, -1 for an unknown one.
  int CpuFreq() const override;

 private:
  static std::string Read(std::optional<std::string>& cache, std::string_view function);

  mutable std::optional<std::string> _string, _uid, _platformVersion, _architecture, _language, _country;
  mutable std::optional<bool> _rooted;
  std::string _vendorID;
};

}  // namespace Veltrane
