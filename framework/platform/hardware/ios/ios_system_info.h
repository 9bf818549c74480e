#pragma once

#include "framework/platform/hardware/ios/ios_hardware_bridge.h"
#include "framework/platform/hardware/memory_info.h"
#include "framework/platform/hardware/network_info.h"
#include "framework/platform/hardware/storage_info.h"

namespace Veltrane {

class IosMemoryInfo final : public Engine::Object, public IMemoryInfo {
 public:
  std::uint64_t TotalMemory() const override {
    return IosHardwareBridge::Call<std::uint64_t>("QVEnjinHardwareGetTotalMemory");
  }
  std::uint64_t FreeMemory() const override {
    return IosHardwareBridge::Call<std::uint64_t>("QVEnjinHardwareGetFreeMemory");
  }
  std::uint64_t UsedMemory() const override {
    return IosHardwareBridge::Call<std::uint64_t>("QVEnjinHardwareGetUsedMemory");
  }
  std::uint64_t ActiveMemory() const override {
    return IosHardwareBridge::Call<std::uint64_t>("QVEnjinHardwareGetActiveMemory");
  }
};

class IosStorageInfo final : public Engine::Object, public IStorageInfo {
 public:
  std::uint64_t TotalStorage() const override {
    return IosHardwareBridge::Call<std::uint64_t>("QVEnjinHardwareGetTotalStorage");
  }
  std::uint64_t FreeStorage() const override {
    return IosHardwareBridge::Call<std::uint64_t>("QVEnjinHardwareGetFreeStorage");
  }
  std::uint64_t UsedStorage() const override {
    return IosHardwareBridge::Call<std::uint64_t>("QVEnjinHardwareGetUsedStorage");
  }
};

class IosNetworkInfo final : public Engine::Object, public INetworkInfo {
 public:
  INetworkInfoStatus Connectivity() const override;
  std::optional<std::string> Proxy() const override;
  std::optional<std::string> IpAddress() const override;
};

}  // namespace Veltrane
