#pragma once

#include <any>

#include "engine/object/callback.h"
#include "framework/data/attr/attr.h"

namespace google::protobuf {
class Any;
}

namespace Veltrane {

class AttrExtensions {
 public:
  static void DoIfNotNull(const Attr& data, const Engine::Callback<void(const Attr&)>& action) {
    if (!data.IsNone()) action(data);
  }

  /// Converts a tree to std::any: a list becomes a std::vector<std::any>, a dictionary an OrderedMap<std::string,
  /// std::any>, an empty value an empty any. Low precision turns DOUBLE into float and LONG into std::int32_t.
  static std::any ToObject(const Attr& attr, bool useLowPrecision);

  /// Packs a tree for the backend's messages; AnyExtensions unpacks it.
  static google::protobuf::Any ToAny(const Attr& data);
};

}  // namespace Veltrane
