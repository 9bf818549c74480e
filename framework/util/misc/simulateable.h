#pragma once

#include <cstdint>

namespace Veltrane {

/// Something that can be brought to a later moment in one step.
class ISimulateable {
 public:
  virtual ~ISimulateable() = default;
  virtual void Simulate(std::int64_t timestamp) = 0;
  /// When something happens in it next; 0 for never.
  virtual std::int64_t KeyTimestamp() const = 0;
};

class SimulateableUtils {
 public:
  /// The earliest of a list of pointers to simulated items; 0 when nothing will happen.
  template <class Items>
  static std::int64_t KeyTimestamp(const Items& items) {
    std::int64_t earliest = 0;
    for (const auto& item : items) {
      const std::int64_t time = item->KeyTimestamp();
      if (earliest == 0 || (time != 0 && time < earliest)) earliest = time;
    }
    return earliest;
  }
};

}  // namespace Veltrane
