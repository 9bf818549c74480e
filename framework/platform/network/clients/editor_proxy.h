#pragma once

#include <string>

namespace Veltrane {

/// The proxy that design-time tools go through. The game has none.
class EditorProxy {
 public:
  static std::string GetProxy() { return ""; }
};

}  // namespace Veltrane
