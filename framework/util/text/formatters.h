#pragma once

#include <cstdint>
#include <string>

namespace Veltrane {

class Formatters {
 public:
  /// Short from 10001 on: "10.00K", "25.00M".
  static std::string ResourceAmount(std::int64_t amount);
};

}  // namespace Veltrane
