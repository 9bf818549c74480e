#pragma once

#include <stdexcept>
#include <string_view>

#include "framework/data/attr/attr.h"

namespace Veltrane {

/// Thrown for malformed input; the cause is a nested exception.
class SerializationError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// Parses documents into data trees. Parsers are stateless.
class IAttrParser {
 public:
  virtual ~IAttrParser() = default;
  virtual Attr Parse(std::string_view data) const = 0;
  /// Same as Parse, since strings are UTF-8.
  Attr ParseString(std::string_view text) const { return Parse(text); }
};

}  // namespace Veltrane
