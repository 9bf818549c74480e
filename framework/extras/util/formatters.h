#pragma once

#include <cstdint>
#include <string>

namespace Veltrane {

class Formatters {
 public:
  /// Abbreviates amounts above 10000: "10.00K", "25.00M".
  static std::string ResourceAmount(std::int64_t amount);
};

}  // namespace Veltrane
