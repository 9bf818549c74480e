#pragma once

#include <cstdint>

namespace Veltrane {

/// The disk that holds the app's data, in bytes; 0 where it is unknown.
class IStorageInfo {
 public:
  virtual ~IStorageInfo() = default;
  virtual std::uint64_t TotalStorage() const = 0;
  virtual std::uint64_t FreeStorage() const = 0;
  virtual std::uint64_t UsedStorage() const = 0;
};

}  // namespace Veltrane
