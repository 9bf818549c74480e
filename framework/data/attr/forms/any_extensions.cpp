/*
 * Carries JSON text in and out of a protobuf Any as the payload of a Json message. Reading checks
 * the type first: null or another message gives an empty result, while matching data that does not
 * parse throws.
 */
#include "framework/data/attr/forms/any_extensions.h"

#include <google/protobuf/any.pb.h>

#include "QV/Rpc/Tarquil/json.pb.h"
#include "framework/data/attr/json_attr_parser.h"

namespace Veltrane {

using google::protobuf::Any;
using qv::rpc::tarquil::Json;

bool AnyExtensions::IsJson(const Any* data) {
  return data && data->Is<Json>();
}

Attr AnyExtensions::ToAttr(const Any* data) {
  return IsJson(data) ? JsonAttrParser::SimpleParse(ToJson(data)) : AttrEmpty();
}

std::string AnyExtensions::ToJson(const Any* data) {
  if (!IsJson(data)) return "";
  Json message;
  if (!message.ParseFromString(data->value())) throw SerializationError("The backend's data is no Json message");
  return std::move(*message.mutable_payload());
}

Any AnyExtensions::FromJson(std::string json) {
  Json message;
  message.set_payload(std::move(json));
  Any data;
  data.PackFrom(message);
  return data;
}

std::string AnyExtensions::GetTypeName(const std::string& typeUrl) {
  // The last slash counts, so a prefix with slashes of its own goes entirely: "a/b/x.Y" gives
  // "x.Y".
  const std::size_t slash = typeUrl.rfind('/');
  return slash == std::string::npos ? "" : typeUrl.substr(slash + 1);
}

}  // namespace Veltrane
