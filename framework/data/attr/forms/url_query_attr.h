#pragma once

#include "framework/data/attr/attr_parser.h"
#include "framework/data/attr/attr_serializer.h"

namespace Veltrane {

/// Reads a URL's query or a form's body: `a=1&b[c][]=x&b[c][]=y` is {"a":"1", "b":{"c":["x","y"]}}.
///
/// The result is a dictionary, its values are texts; items without a name are a list under "". Throws std::out_of_range
/// for negative indexes, and for names that would leave out too many elements of lists or nest too deeply.
class UrlQueryAttrParser final : public IAttrParser {
 public:
  Attr Parse(std::string_view data) const override;
};

/// Writes such a query. Lists of containers, and keys with a "[", do not read back the same.
class UrlQueryAttrSerializer final : public IAttrSerializer {
 public:
  std::string Serialize(const Attr& attr) const override;
};

}  // namespace Veltrane
