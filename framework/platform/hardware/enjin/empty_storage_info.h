#pragma once

#include "engine/object/object.h"
#include "framework/platform/hardware/storage_info.h"

namespace Veltrane {

/// Reports what it was told; at first nothing.
class EmptyStorageInfo final : public Engine::Object, public IStorageInfo {
 public:
  std::uint64_t TotalStorage() const override { return Total; }
  std::uint64_t FreeStorage() const override { return Free; }
  std::uint64_t UsedStorage() const override { return Used; }

  std::uint64_t Total = 0, Free = 0, Used = 0;
};

}  // namespace Veltrane
