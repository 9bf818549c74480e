#pragma once

#include <string>

#include "framework/data/attr/attr.h"

namespace google::protobuf {
class Any;
}

namespace Veltrane {

/// Free-form data in the backend's messages: a JSON document inside an Any. Where an Any may be absent it is none.
class AnyExtensions {
 public:
  static bool IsJson(const google::protobuf::Any* data);
  /// The document as a tree; an empty value for anything that is no document. Throws for a broken one.
  static Attr ToAttr(const google::protobuf::Any* data);
  /// The document's text; empty for anything that is no document. Throws for a broken message.
  static std::string ToJson(const google::protobuf::Any* data);
  static google::protobuf::Any FromJson(std::string json);
  /// The full name of the message that a type URL stands for, whatever its prefix; empty without a slash.
  static std::string GetTypeName(const std::string& typeUrl);
};

}  // namespace Veltrane
