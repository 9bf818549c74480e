#pragma once

#include <string>

#include "framework/data/attr/attr.h"

namespace Veltrane {

/// Writes data trees as documents.
class IAttrSerializer {
 public:
  virtual ~IAttrSerializer() = default;
  virtual std::string Serialize(const Attr& attr) const = 0;
  /// The same: a text is its UTF-8 bytes.
  std::string SerializeString(const Attr& attr) const { return Serialize(attr); }

  bool PrettyPrint = false;  // a line for each element, where the form allows it
};

}  // namespace Veltrane
