#pragma once

#include "framework/data/attr/attr_serializer.h"

namespace Veltrane {

/// Writes JSON: `std::string text = JsonAttrSerializer().Serialize(tree);`
///
/// Reading it back gives the same tree, but FLOAT and DECIMAL return as DOUBLE, and empty slots as empty values.
class JsonAttrSerializer final : public IAttrSerializer {
 public:
  std::string Serialize(const Attr& attr) const override;
};

}  // namespace Veltrane
