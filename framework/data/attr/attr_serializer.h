#pragma once

#include <string>

#include "framework/data/attr/attr.h"

namespace Veltrane {

/// Writes data trees as documents.
class IAttrSerializer {
 public:
  virtual ~IAttrSerializer() = default;
  virtual std::string Serialize(const Attr& attr) const = 0;
  /// Same as Serialize, since strings are UTF-8.
  std::string SerializeString(const Attr& attr) const { return Serialize(attr); }

  bool PrettyPrint = false;  // one element per line, if the format allows it
};

}  // namespace Veltrane
