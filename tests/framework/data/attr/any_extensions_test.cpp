/*
 * Checks that a tree packed into a protobuf Any as JSON text comes back equal, and that other
 * types and damaged data are told apart.
 */
#include "framework/data/attr/forms/any_extensions.h"

#include <google/protobuf/any.pb.h>
#include <gtest/gtest.h>

#include "framework/data/attr/attr_parser.h"
#include "framework/data/attr/forms/attr_extensions.h"

namespace Veltrane {
namespace {

TEST(AnyExtensions, TreesTravelAsDocuments) {
  const AttrDic tree{{"name", "Año"}, {"level", 3}};
  google::protobuf::Any data = AttrExtensions::ToAny(tree);
  EXPECT_EQ(data.type_url(), "type.googleapis.com/qv.rpc.tarquil.Json");
  // 0x0A opens field 1 as a length-delimited value and 0x19 gives its 25 bytes; the ñ takes two of
  // them.
  EXPECT_EQ(data.value(), "\x0A\x19{\"name\":\"Año\",\"level\":3}");
  EXPECT_EQ(AnyExtensions::ToAttr(&data), tree);
  EXPECT_EQ(AnyExtensions::ToJson(&data), "{\"name\":\"Año\",\"level\":3}");

  // What stands before the slash does not matter, but the slash must be there.
  const std::pair<const char*, bool> types[] = {{"other/qv.rpc.tarquil.Json", true},
                                                {"qv.rpc.tarquil.Json", false},
                                                {"type.googleapis.com/qv.rpc.tarquil.Error", false},
                                                {"", false}};
  for (const auto& [type, isJson] : types) {
    data.set_type_url(type);
    EXPECT_EQ(AnyExtensions::IsJson(&data), isJson) << type;
    EXPECT_EQ(AnyExtensions::ToAttr(&data).IsDic(), isJson) << type;
  }
  EXPECT_FALSE(AnyExtensions::IsJson(nullptr));
  EXPECT_TRUE(Attr::IsNullOrEmpty(AnyExtensions::ToAttr(nullptr)));

  data = AttrExtensions::ToAny(tree);
  // Leaves the two header bytes and 7 of the 25 announced.
  data.set_value(data.value().substr(0, 9));  // cut off inside the message
  EXPECT_THROW(AnyExtensions::ToAttr(&data), SerializationError);
  // Here the message is whole and the JSON inside it is cut; the caller sees the same error type.
  data = AnyExtensions::FromJson("{\"name\":");
  EXPECT_THROW(AnyExtensions::ToAttr(&data), SerializationError);
}

}  // namespace
}  // namespace Veltrane
