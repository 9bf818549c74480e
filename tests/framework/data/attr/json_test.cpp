/*
 * Covers JSON in both directions and the token readers beneath. Texts are parsed into attribute
 * trees, whose kinds are spelled out by Kinds, and trees are written so that parsing restores
 * them. The reader tests walk a document token by token, where the position left by one call is
 * the start of the next. The last test holds numbers outside the range of a double to zero or
 * infinity.
 */
#include <gtest/gtest.h>

#include <limits>

#include "engine/object/failure.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"

namespace Veltrane {
namespace {

// Spells a tree with one letter for the kind before each value and "-" for a missing node. Keys
// are left out, because a dictionary read as a list gives its values alone.
std::string Kinds(const Attr& attr) {
  if (attr.IsNone()) return "-";
  if (attr.IsValue())
    return std::string(1, "ESBILFMD"[static_cast<int>(attr.AsValue().AttrValueType())]) + attr.ToString();
  std::string text = attr.IsDic() ? "{" : "[";
  for (const Attr& item : attr.AsList()) text += Kinds(item) + " ";
  return text + (attr.IsDic() ? "}" : "]");
}

TEST(Json, IsReadIntoTheRightKinds) {
  // The first member is a std::string because the UTF-16 case contains zero bytes and needs its
  // length of 8. Whole numbers take the smallest kind that holds them: 2147483648 is one past an
  // int and becomes a long, and what exceeds 64 bits becomes a double. A repeated key keeps its
  // first place and takes the last value. A comment inside a list counts as an item without a
  // value.
  const std::pair<std::string, std::string_view> cases[] = {
      {"", "E"},
      {" \n", "E"},
      {"null", "E"},
      {"\xEF\xBB\xBF[true]", "[Btrue ]"},
      {std::string("\xFF\xFE[\0004\0]\0", 8), "[I4 ]"},
      {"True", "Btrue"},
      {"False", "Bfalse"},
      {"false", "Bfalse"},
      {"[2147483647, 2147483648, -2147483648, -9223372036854775808]",
       "[I2147483647 L2147483648 I-2147483648 L-9223372036854775808 ]"},
      {"[9223372036854775808, -18446744073709551615, 1" + std::string(40, '0') + "]",
       "[D9.22337203685478E+18 D-1.84467440737096E+19 D1E+40 ]"},
      {"[1.0, 1e2, NaN, -Infinity]", "[D1 D100 DNaN D-Infinity ]"},
      {R"({"a": 1, "b": 2, "a": 3})", "{I3 I2 }"},
      {"[1, /* note */ 2, undefined]", "[I1 - I2 - ]"},
      {R"(["2020-01-01T00:00:00Z", "\u00e9\ud834\udd1e\n"])", "[S2020-01-01T00:00:00Z S\xC3\xA9\xF0\x9D\x84\x9E\n ]"},
      {"[\"a\xC3(\"]", "[Sa\xEF\xBF\xBD( ]"},
      {"/* only a comment */", "E"},
  };
  for (const auto& [json, kinds] : cases) {
    EXPECT_EQ(Kinds(JsonAttrParser::SimpleParse(json)), kinds) << json;
  }
}

TEST(Json, SaysWhyItCannotBeRead) {
  // A million open lists must end in an error, not in an exhausted stack.
  const std::string deep(1000000, '[');
  // "True" is accepted as the whole text, but not with a newline after it. A comment passes as an
  // item in a list, yet in an object it stands where a name is expected.
  const std::pair<std::string_view, std::string_view> cases[] = {
      {"True\n", "Expected a value"},
      {"{} {}", "not all tokens were read when parsing the element"},
      {"1 // late", "not all tokens were read when parsing the element"},
      {R"({"a": 1 /* note */})", "Trying to parse object without property name."},
      {R"({"a": })", "Expected a value"},
      {R"({"a": [1, 2)", "The text ends inside a list"},
      {deep, "Nested too deeply"},
  };
  for (const auto& [json, reason] : cases) {
    try {
      JsonAttrParser::SimpleParse(json);
      ADD_FAILURE() << json;
    } catch (const SerializationError& error) {
      // The message itself is general; the reason is found in the full text of the failure, which
      // has to be built while the exception is being handled.
      EXPECT_STREQ(error.what(), "Error reading data");
      EXPECT_NE(Engine::Failure(std::current_exception()).ToString().find(reason), std::string::npos)
          << Engine::Failure(std::current_exception()).ToString();
    }
  }
}

TEST(Json, IsWrittenSoThatItReadsBack) {
  const Attr half = 12.50, text = "a\"\\\n\x01é";
  // Inside a list a whole double is written as 1.0, so that it does not read back as an int; alone
  // at the top it is written as 1. Infinity inside a tree is quoted, while a NaN at the top stands
  // bare.
  const struct {
    Attr Tree;
    const char* Json;
  } cases[] = {
      {Attr(), "null"},
      {AttrValue(), "null"},
      {text, R"("a\"\\\n\u0001é")"},
      {1.0, "1"},
      {16777216.0f, "16777216"},
      {0.1 + 0.2, "0.30000000000000004"},
      {std::numeric_limits<float>::quiet_NaN(), "NaN"},
      {*Decimal::Parse("12.50"), "12.50"},
      {AttrList::Of(true, -5, std::int64_t(5000000000), 1.0, 0.1f, 1e16, Attr(), *Decimal::Parse("3")),
       "[true,-5,5000000000,1.0,0.1,1E+16,null,3.0]"},
      {AttrDic{{"v", std::numeric_limits<double>::infinity()}, {"\n", AttrDic()}, {"", AttrList()}},
       R"({"v":"Infinity","\n":{},"":[]})"},
  };
  JsonAttrSerializer serializer;
  for (const auto& one : cases) EXPECT_EQ(serializer.Serialize(one.Tree), one.Json);

  serializer.PrettyPrint = true;
  const Attr nested = AttrDic{{"a", AttrList::Of(1, AttrList())}, {"b", AttrDic()}};
  // Empty lists and dictionaries stay on one line even when pretty printed.
  EXPECT_EQ(serializer.Serialize(nested), "{\n  \"a\": [\n    1,\n    []\n  ],\n  \"b\": {}\n}");
  EXPECT_TRUE(JsonAttrParser::SimpleParse(serializer.Serialize(nested)) == nested);
}

TEST(TokenReaders, SkipAndReadValues) {
  JsonStreamReader reader(
      R"({"a": {"b": [1, {}]}, "c": "1.5", "d": null, "e": 7, "f": 1.25, "g": 9000000000, "h": true, "i": 1e39, "j": 3})");
  // The && fixes the order: the name is read first, then its value, where the reader stops.
  const auto next = [&] { return reader.Read() && reader.Read(); };  // a name and its value
  reader.Read();
  next();
  // Stops on the end of the skipped object and not behind it, so next moves on to "c".
  StreamReaderExtensions::SkipElement(reader);
  EXPECT_EQ(reader.Token(), StreamToken::ObjectEnd);
  next();
  EXPECT_EQ(StreamReaderExtensions::GetDoubleValue(reader, 9), 1.5);
  // The text 1.5 reads as a double but not as an int, so the given default comes back.
  EXPECT_EQ(StreamReaderExtensions::GetIntValue(reader, 9), 9);
  next();
  // A null gives the default as well.
  EXPECT_EQ(StreamReaderExtensions::GetDoubleValue(reader, 9), 9);
  next();
  EXPECT_EQ(StreamReaderExtensions::GetLongValue(reader, 9), 7);
  next();
  EXPECT_EQ(StreamReaderExtensions::GetFloatValue(reader, 9), 1.25f);
  next();
  // A whole number too large for an int still reads as a float; as a boolean it is simply false.
  EXPECT_EQ(StreamReaderExtensions::GetFloatValue(reader, 9), 9e9f);
  EXPECT_FALSE(StreamReaderExtensions::GetBoolValue(reader));
  next();
  EXPECT_TRUE(StreamReaderExtensions::GetBoolValue(reader));
  EXPECT_EQ(StreamReaderExtensions::GetStringValue(reader), "True");
  next();
  EXPECT_EQ(StreamReaderExtensions::GetFloatValue(reader, 9), 9);  // beyond a float
  // Passes over "j", which has not been read, to the end of the outer object.
  StreamReaderExtensions::SkipToObjectEnd(reader);
  EXPECT_EQ(reader.Token(), StreamToken::ObjectEnd);
  EXPECT_FALSE(reader.Read());

  ConfigStreamReader config("[1]");
  // This reader wraps the document it is given in two outer objects.
  EXPECT_EQ(StreamReaderExtensions::ParseDocument(config).ToString(), R"({"game_data":{"config":[1]}})");
  EmptyStreamReader empty;
  EXPECT_EQ(StreamReaderExtensions::ParseDocument(empty).ToString(), "");
}

TEST(JsonNumbers, ANullIsNotTheNumberBeforeItAndExtremesLandOnTheirSide) {
  JsonStreamReader reader("[5,null]");
  // Three tokens: the start of the list, the 5 and the null.
  for (int token = 0; token < 3; ++token) reader.Read();
  // Must give the default and not the 5 that the reader held just before.
  EXPECT_EQ(StreamReaderExtensions::GetIntValue(reader, -1), -1);

  // With 400 zeros the written exponent does not settle the outcome: "0.", the zeros and "1e5"
  // make 1e-396, still zero for a double, while "1", the zeros and "e-5" make 1e395, still
  // infinity.
  const std::string zeros(400, '0');
  const double infinity = std::numeric_limits<double>::infinity();
  for (const auto& [text, value] : std::vector<std::pair<std::string, double>>{{"0." + zeros + "1", 0},
                                                                               {"0." + zeros + "1e5", 0},
                                                                               {"1e-400", 0},
                                                                               {"1" + zeros + "e-5", infinity},
                                                                               {"1" + zeros, infinity},
                                                                               {"-1" + zeros, -infinity},
                                                                               {"-1e400", -infinity}}) {
    EXPECT_EQ(Engine::Json::Parse(text).AsReal(), value) << text;
  }
}

}  // namespace
}  // namespace Veltrane
