#pragma once

#include <string>
#include <string_view>

#include "engine/object/text.h"

namespace Veltrane {

/// How numbers are written in a region. The default is the invariant form, which is also the process's own: the game
/// reads the same on every machine.
///
///   manager->CurrentCultureInfo().Format(12500, "N0")   // "12,500" or "12.500"
class CultureInfo {
 public:
  CultureInfo() = default;
  /// By a name such as "de-DE"; an unknown one writes as English does.
  explicit CultureInfo(std::string name);

  const std::string& Name() const { return _name; }

  /// A number by a pattern of Engine::Format.
  std::string Format(const Engine::FormatValue& number, std::string_view pattern = {}) const;

 private:
  std::string _name;
  std::string_view _decimalSeparator = ".";
  std::string_view _groupSeparator = ",";
};

}  // namespace Veltrane
