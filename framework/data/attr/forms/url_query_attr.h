#pragma once

#include "framework/data/attr/attr_parser.h"
#include "framework/data/attr/attr_serializer.h"

namespace Veltrane {

/// Reads a URL's query or a form's body: `a=1&b[c][]=x&b[c][]=y` is {"a":"1", "b":{"c":["x","y"]}}.
///
/// The result is a dictionary with string values; unnamed items form a list under "". Throws std::out_of_range for
/// negative indexes, and for names that skip too many list elements or nest too deeply.
class UrlQueryAttrParser final : public IAttrParser {
 public:
  Attr Parse(std::string_view data) const override;
};

/// Writes such a query. Lists of containers, and keys containing "[", do not round-trip.
class UrlQueryAttrSerializer final : public IAttrSerializer {
 public:
  std::string Serialize(const Attr& attr) const override;
};

}  // namespace Veltrane
