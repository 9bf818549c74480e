#pragma once

#include "engine/object/object.h"
#include "framework/platform/hardware/memory_info.h"

namespace Veltrane {

/// Reports what it was told; at first nothing.
class EmptyMemoryInfo final : public Engine::Object, public IMemoryInfo {
 public:
  std::uint64_t TotalMemory() const override { return Total; }
  std::uint64_t FreeMemory() const override { return Free; }
  std::uint64_t UsedMemory() const override { return Used; }
  std::uint64_t ActiveMemory() const override { return Active; }

  std::uint64_t Total = 0, Free = 0, Used = 0, Active = 0;
};

}  // namespace Veltrane
