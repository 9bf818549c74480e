/*
 * Converts trees for code outside this library, either recursively into std::any or into a
 * protobuf Any by way of JSON text.
 */
#include "framework/data/attr/forms/attr_extensions.h"

#include <google/protobuf/any.pb.h>

#include "framework/data/attr/forms/any_extensions.h"
#include "framework/data/attr/json_attr_serializer.h"

namespace Veltrane {

std::any AttrExtensions::ToObject(const Attr& attr, bool useLowPrecision) {
  if (attr.IsList()) {
    std::vector<std::any> list;
    for (const Attr& item : attr.AsList()) list.push_back(ToObject(item, useLowPrecision));
    return list;
  }
  if (attr.IsDic()) {
    Engine::OrderedMap<std::string, std::any> map;
    for (const auto& [key, item] : attr.AsDic()) map.Set(key, ToObject(item, useLowPrecision));
    return map;
  }
  // Containers have returned by now; AsValue would turn them into empty values. A null handle does
  // become one here and so gives an empty any. The variant's active type becomes the type inside
  // the any, with texts as std::string.
  return std::visit(
      [&](const auto& value) -> std::any {
        using Value = std::decay_t<decltype(value)>;
        if constexpr (std::is_same_v<Value, std::monostate>) return {};
        if constexpr (std::is_same_v<Value, double>) return useLowPrecision ? std::any(attr.ToFloat()) : value;
        if constexpr (std::is_same_v<Value, std::int64_t>) return useLowPrecision ? std::any(attr.ToInt()) : value;
        return value;
      },
      attr.AsValue().GetValue());
}

google::protobuf::Any AttrExtensions::ToAny(const Attr& data) {
  return AnyExtensions::FromJson(JsonAttrSerializer().Serialize(data));
}

}  // namespace Veltrane
