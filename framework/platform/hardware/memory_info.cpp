#include "framework/platform/hardware/memory_info.h"

#include "engine/object/text.h"

namespace Veltrane {

std::string MemoryInfoHelper::GetBytesReadable(std::int64_t bytes) {
  static constexpr const char* kSuffixes[] = {"KB", "MB", "GB", "TB", "PB", "EB"};
  const std::uint64_t size = bytes < 0 ? 0 - static_cast<std::uint64_t>(bytes) : static_cast<std::uint64_t>(bytes);
  for (int step = 5; step >= 0; --step) {
    if (size >> (10 * (step + 1)) == 0) continue;
    return Engine::Format("{0:0.###} {1}", static_cast<double>(bytes >> (10 * step)) / 1024, kSuffixes[step]);
  }
  return Engine::Format("{0} B", bytes);
}

}  // namespace Veltrane
