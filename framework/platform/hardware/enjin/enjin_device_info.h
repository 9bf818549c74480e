#pragma once

#include "framework/platform/hardware/enjin/base_device_info.h"

namespace Veltrane {

/// Answers from the engine alone; what the engine does not know can be set.
class EnjinDeviceInfo : public BaseDeviceInfo {
 public:
  std::string String() const override { return Model(); }
  std::string Uid() const override { return "0"; }
  std::string Platform() const override;
  std::string PlatformVersion() const override;
  std::string Architecture() const override { return ""; }
  std::string Language() const override;
  std::string Country() const override { return _country; }
  std::string AdvertisingId() const override { return _advertisingId; }
  bool AdvertisingIdEnabled() const override { return _advertisingIdEnabled; }
  std::string VendorId() const override { return ""; }
  bool Rooted() const override { return _rooted; }
  std::string CpuArchitecture() const override { return _cpuArchitecture; }

  void SetPlatform(std::string platform) { _platform = std::move(platform); }
  void SetLanguage(std::string language) { _language = std::move(language); }
  void SetCountry(std::string country) { _country = std::move(country); }
  void SetAdvertisingId(std::string id) { _advertisingId = std::move(id); }
  void SetAdvertisingIdEnabled(bool enabled) { _advertisingIdEnabled = enabled; }
  void SetRooted(bool rooted) { _rooted = rooted; }
  void SetCpuArchitecture(std::string architecture) { _cpuArchitecture = std::move(architecture); }

 private:
  std::optional<std::string> _platform;
  mutable std::optional<std::string> _language;
  std::string _country, _advertisingId, _cpuArchitecture;
  bool _advertisingIdEnabled = false;
  bool _rooted = false;
};

}  // namespace Veltrane
