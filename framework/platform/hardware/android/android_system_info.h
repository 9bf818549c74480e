#pragma once

#include "framework/platform/hardware/memory_info.h"
#include "framework/platform/hardware/network_info.h"
#include "framework/platform/hardware/storage_info.h"
#include "framework/util/phone/phone.h"

namespace Veltrane {

// Figures are read anew on every call; one that Android refuses is 0.

class AndroidMemoryInfo final : public Engine::Object, public IMemoryInfo {
 public:
  std::uint64_t TotalMemory() const override;
  std::uint64_t FreeMemory() const override;
  std::uint64_t UsedMemory() const override;
  std::uint64_t ActiveMemory() const override { return UsedMemory(); }
};

class AndroidStorageInfo final : public Engine::Object, public IStorageInfo {
 public:
  static PhoneObject StatFs(const std::string& path);

  std::uint64_t TotalStorage() const override { return Measure("getTotalBytes", "getBlockCount"); }
  std::uint64_t FreeStorage() const override { return Measure("getFreeBytes", "getFreeBlocks"); }
  std::uint64_t UsedStorage() const override;

 private:
  /// Old versions of Android only count blocks.
  std::uint64_t Measure(std::string_view getBytes, std::string_view getBlocks) const;

  mutable std::optional<std::string> _dataPath;
};

class AndroidNetworkInfo final : public Engine::Object, public INetworkInfo {
 public:
  INetworkInfoStatus Connectivity() const override;
  /// Cached once a search has ended without a failure.
  std::optional<std::string> Proxy() const override;
  std::optional<std::string> IpAddress() const override;

 private:
  mutable std::optional<std::string> _proxy;
  mutable bool _proxyLoaded = false;
};

}  // namespace Veltrane
