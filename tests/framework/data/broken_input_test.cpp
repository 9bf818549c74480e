/*
 * Damages valid input at random and runs the readers on it: JSON, URL queries, patches, table
 * cells and binary data. Each test hands its samples and a lambda to Try, which has Break spoil
 * them and swallows a std::exception from the lambda. For input that was accepted, the JSON and
 * cell tests also check that the written text reads back and is written the same again.
 */
#include <gtest/gtest.h>

#include <random>
#include <sstream>

#include "engine/math/vector.h"
#include "framework/data/attr/forms/url_query_attr.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/extras/data/attr_patcher.h"
#include "framework/extras/io/io_extensions.h"
#include "framework/extras/io/system_binary.h"
#include "framework/gamedata/tabular/custom_json_serializer.h"

namespace Veltrane {
namespace {

/// Feeds readers with data that was good once. Whatever they make of it, they may throw, but not crash, hang or take
/// all the memory. For a long run: --gtest_filter=BrokenInput* --gtest_shuffle --gtest_repeat=10000
class BrokenInput : public ::testing::Test {
 protected:
  template <class Read>
  void Try(const std::vector<std::string>& good, const Read& read) {
    for (int i = 0; i < 3000; ++i) {
      // The two samples are picked independently and may be the same one, so a test with a single
      // sample still gets splices, made of two pieces of itself. The list must not be empty, or
      // Below would divide by zero.
      const std::string data = Break(good[Below(good.size())], good[Below(good.size())]);
      try {
        read(data);
      } catch (const std::exception&) {
      }
    }
  }

 private:
  std::size_t Below(std::size_t count) { return _random() % count; }

  std::string Break(std::string data, const std::string& other) {
    for (std::size_t changes = Below(4) + 1; changes > 0; --changes) {
      // One past the end is a valid place for insert, erase and substr, and the + 1 keeps Below
      // from getting 0 once the data is empty.
      const std::size_t at = Below(data.size() + 1), length = Below(9);
      switch (Below(5)) {
        case 0:
          data.insert(at, 1, static_cast<char>(_random()));
          break;
        case 1:
          data.erase(at, length);
          break;
        case 2:
          data.insert(at, data.substr(Below(data.size() + 1), length * 4));
          break;
        case 3:
          data = data.substr(0, at) + other.substr(Below(other.size() + 1));
          break;
        default:
          // The shift binds tighter than ^, so exactly one bit flips.
          if (at < data.size()) data[at] = static_cast<char>(data[at] ^ 1 << Below(8));
      }
    }
    return data;
  }

  // The fixture is built anew for each test, so the numbers do not depend on which tests ran
  // before. Without --gtest_shuffle the seed is 0 and the same damage comes back in the next run.
  std::mt19937 _random{static_cast<unsigned>(::testing::UnitTest::GetInstance()->random_seed())};
};

TEST_F(BrokenInput, Json) {
  // The last sample is [1] in little-endian UTF-16 behind its byte order mark. It needs its
  // length, 8, because a zero byte would end it, and \000 has all three digits so that the 1 after
  // it is not taken into the escape.
  const std::vector<std::string> good = {
      R"({"a": [1, -2.5e3, true, null, "x\u00e9\ud834\udd1e\n"], "b": {"c": 1e400}})",
      R"([[[[]]], {"long enough to be no short text": 9223372036854775807}, NaN, -Infinity])",
      "// comment\n[undefined, /* \xC3\xA9 */ \"\xF0\x9D\x84\x9E\"]", std::string("\xFF\xFE[\0001\0]\0", 8)};
  Try(good, [](const std::string& data) {
    const Attr tree = JsonAttrParser::SimpleParse(data);
    const std::string written = JsonAttrSerializer().Serialize(tree);
    EXPECT_EQ(JsonAttrSerializer().Serialize(JsonAttrParser::SimpleParse(written)), written) << data;
  });
}

TEST_F(BrokenInput, UrlQueries) {
  Try({"?a=1&b[c][]=x&b[c][]=y%20z", "list[3][key]=%C3%A9&list[a]=+&bare", "a[0]=1&a[0][0]=2&a[0][b][]=3&a[99]=4"},
      [](const std::string& data) { UrlQueryAttrSerializer().Serialize(UrlQueryAttrParser().Parse(data)); });
}

TEST_F(BrokenInput, Patches) {
  // The second patch copies /b into its own child /b/b, then finds the 2 of the tree below at
  // /b/b/1.
  const std::vector<std::string> good = {
      R"([{"op":"add","path":"/a/0","value":{"x":[]}},{"op":"move","from":"/a","path":"/b/a"},{"op":"remove","path":"/b"}])",
      R"([{"op":"copy","from":"/b","path":"/b/b"},{"op":"test","path":"/b/b/1","value":2},{"op":"replace","path":"/a/1","value":3}])"};
  Try(good, [](const std::string& data) {
    const Attr tree = JsonAttrParser::SimpleParse(R"({"a": [1, 2], "b": {"1": 2}})");
    AttrPatcher::Patch(JsonAttrParser::SimpleParse(data).AsList(), tree);
    tree.ToString();
  });
}

struct Cell {
  static void Describe(Engine::TypeBuilder<Cell>& type) {
    type.Field("color", &Cell::Color)
        .Field("node", &Cell::Node)
        .Field("names", &Cell::Names)
        .Field("cells", &Cell::Cells);
  }
  Engine::Color Color;
  AttrDic Node;
  Engine::OrderedMap<std::string, std::optional<int>> Names;
  std::vector<Cell> Cells;
};

TEST_F(BrokenInput, CellsOfTables) {
  // Names comes in two shapes, an object and parallel lists of keys and values, which the damage
  // can leave with different lengths.
  Try({R"({"color": {"r": 255, "g": 0, "b": 7}, "node": {"a": [1, 2.5]}, "cells": [{}, {"names": {"x": 1, "y": null}}]})",
       R"({"cells": [{"cells": [{"color": null}]}], "names": {"keyData": ["a"], "valueData": [2]}})"},
      [](const std::string& data) {
        if (const auto cell = CustomJsonSerializer::DeserializeObject<Cell>(data)) {
          const std::string written = CustomJsonSerializer::SerializeObject(*cell);
          EXPECT_EQ(CustomJsonSerializer::SerializeObject(*CustomJsonSerializer::DeserializeObject<Cell>(written)),
                    written);
        }
      });
}

TEST_F(BrokenInput, BinaryData) {
  std::ostringstream good;
  SystemBinaryWriter writer(good);
  IWriterExtensions::WriteStringList(writer, {"", "é", std::string(200, 'x')});
  IWriterExtensions::WriteInt32List(writer, {1, 2, 3});
  IWriterExtensions::WriteByteArray(writer, "bytes");
  writer.WriteShortFloat(1.5f);
  Try({good.str()}, [](const std::string& data) {
    std::istringstream stream(data);
    SystemBinaryReader reader(stream);
    // The reads follow the order of the writes above. The first one that throws ends the round, so
    // the later ones run only if the earlier ones got through.
    IReaderExtensions::ReadStringList(reader);
    IReaderExtensions::ReadInt32List(reader);
    IReaderExtensions::ReadByteArray(reader);
    reader.ReadShortFloat();
  });
}

}  // namespace
}  // namespace Veltrane
