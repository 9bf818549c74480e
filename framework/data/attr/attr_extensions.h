#pragma once

#include <any>

#include "framework/data/attr/attr.h"

namespace google::protobuf {
class Any;
}

namespace Veltrane {

class AttrExtensions {
 public:
  template <class Action>
  static void DoIfNotNull(const Attr& data, const Action& action) {
    if (!data.IsNone()) action(data);
  }

  /// A tree as plain values, for code that knows no Attr: a list is a std::vector<std::any>, a dictionary an
  /// OrderedMap<std::string, std::any>, an empty value holds nothing. Low precision makes a DOUBLE a float and a LONG
  /// an std::int32_t.
  static std::any ToObject(const Attr& attr, bool useLowPrecision);

  /// A tree as the backend's messages carry it: AnyExtensions reads it back.
  static google::protobuf::Any ToAny(const Attr& data);
};

}  // namespace Veltrane
