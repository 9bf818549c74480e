#pragma once

#include <cstdint>
#include <initializer_list>

namespace Veltrane {

/// Something that can be fast-forwarded to a later time.
class ISimulateable {
 public:
  virtual ~ISimulateable() = default;
  virtual void Simulate(std::int64_t timestamp) = 0;
  /// The time of its next event; 0 for none.
  virtual std::int64_t KeyTimestamp() const = 0;
};

class SimulateableUtils {
 public:
  /// The earliest KeyTimestamp in a list of pointers; 0 for none.
  template <class Items = std::initializer_list<ISimulateable*>>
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
