#pragma once

#include <stdexcept>
#include <string_view>

#include "framework/data/attr/attr.h"

namespace Veltrane {

/// What is thrown for data that is no document; the reason is nested in it.
class SerializationError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// Makes data trees of documents. Parsers keep nothing between calls.
class IAttrParser {
 public:
  virtual ~IAttrParser() = default;
  virtual Attr Parse(std::string_view data) const = 0;
  /// The same: a text is its UTF-8 bytes.
  Attr ParseString(std::string_view text) const { return Parse(text); }
};

}  // namespace Veltrane
