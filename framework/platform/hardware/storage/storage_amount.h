#pragma once

#include <cstdint>
#include <string>

#include "engine/object/type.h"

namespace Veltrane {

/// Each is 1024 of the one before.
enum class StorageUnit { Bytes, KiloBytes, MegaBytes, GigaBytes };
void Describe(Engine::EnumBuilder<StorageUnit>& values);

struct StorageAmount {
  static void Describe(Engine::TypeBuilder<StorageAmount>& type);

  /// Rounded down.
  std::uint64_t ToAmount(StorageUnit target) const;
  std::uint64_t Bytes() const { return ToAmount(StorageUnit::Bytes); }
  StorageAmount Transform(StorageUnit target) const { return {ToAmount(target), target}; }
  /// "[500 MegaBytes]"
  std::string ToString() const;

  std::uint64_t Amount = 0;
  StorageUnit Unit = StorageUnit::Bytes;
};

}  // namespace Veltrane
