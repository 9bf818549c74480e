#pragma once

#include <cstdint>
#include <string>

namespace Veltrane {

/// The device's memory, in bytes; 0 where it is unknown.
class IMemoryInfo {
 public:
  virtual ~IMemoryInfo() = default;
  virtual std::uint64_t TotalMemory() const = 0;
  virtual std::uint64_t FreeMemory() const = 0;
  virtual std::uint64_t UsedMemory() const = 0;
  virtual std::uint64_t ActiveMemory() const = 0;
};

class MemoryInfoHelper {
 public:
  /// "500 B", "1.5 KB", "-2 MB".
  static std::string GetBytesReadable(std::int64_t bytes);
};

}  // namespace Veltrane
