#pragma once

#include <optional>
#include <string>

namespace Veltrane {

class IStringGenerator {
 public:
  virtual ~IStringGenerator() = default;
  /// Draws anew at each call, so a text may come again. Null when it has nothing to draw from.
  virtual std::optional<std::string> Generate() = 0;
};

/// Names a new player.
class IPlayerNameGenerator : public virtual IStringGenerator {};

}  // namespace Veltrane
