#pragma once

#include "framework/platform/hardware/enjin/base_device_info.h"
#include "framework/util/phone/phone.h"

namespace Veltrane {

/// Each fact is read from Android at first use and then cached.
class AndroidDeviceInfo final : public BaseDeviceInfo {
 public:
  /// By the name of its constant in android.content.Context.
  static PhoneObject GetSystemService(std::string_view name);
  static PhoneObject ActivityManager() { return GetSystemService("ACTIVITY_SERVICE"); }
  static PhoneObject Locale();

  std::string String() const override;
  std::string Uid() const override;
  std::string Platform() const override { return "android"; }
  std::string PlatformVersion() const override;
  std::string Architecture() const override;
  std::string Language() const override;
  std::string Country() const override;
  std::string AdvertisingId() const override;
  bool AdvertisingIdEnabled() const override;
  std::string VendorId() const override;
  bool Rooted() const override;

 private:
  bool IsGooglePlayServicesAvailable() const;

  mutable std::optional<std::string> _string, _uid, _platformVersion, _architecture, _advertisingId, _language,
      _country;
  mutable std::optional<bool> _isGooglePlayServicesAvailable, _advertisingIdEnabled, _rooted;
};

}  // namespace Veltrane
