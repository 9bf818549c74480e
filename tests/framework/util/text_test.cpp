/*
 * Checks the text helpers: queries, wildcards, letter case, lines, versions, encodings, short
 * amounts and mail links. Most calls depend on nothing but their arguments, so the tests are pairs
 * of input and expected text, and several tables put neighbouring cases side by side to show where
 * a rule changes. Letters such as ñ take more than one byte in UTF-8, and they appear where
 * counting or cutting by bytes would give another result. The mail test alone needs the engine,
 * whose browser it replaces to catch the address.
 */
#include "engine/device/device.h"
#include "framework/extras/util/email_utils.h"
#include "framework/extras/util/formatters.h"
#include "framework/util/text/string_utils.h"
#include "framework/util/time/date_time.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

TEST(Queries, AreReadAndWritten) {
  using Query = StringUtils::Query;
  // A pair is cut at its first '=', a key without one gets an empty value, an empty piece is
  // skipped, and the later of two equal keys wins.
  EXPECT_EQ(StringUtils::QueryToDictionary("x=1&y&&x=a=b"), (Query{{"x", "a"}, {"y", ""}}));
  // Reading starts after the last '?'. Escapes are decoded in either case of digits, '+' stays a
  // plus, and what does not form a valid escape or a whole UTF-8 letter is left as written.
  EXPECT_EQ(StringUtils::QueryToDictionary("p?a=0?a=%41+b%c3%B1%zz%C3(%4"), (Query{{"a", "A+bñ%zz%C3(%4"}}));
  EXPECT_EQ(StringUtils::QueryToDictionary("a:1;b:2", {'#', ';', ':'}), (Query{{"a", "1"}, {"b", "2"}}));
  EXPECT_TRUE(StringUtils::QueryToDictionary("").empty());

  EXPECT_EQ(StringUtils::DictionaryToQuery(Query{{"a", "1"}, {"b c", "x&yñ"}}), "a=1&b%20c=x%26y%C3%B1");
  // A missing value drops its pair, while an empty key and value still give "=".
  const Engine::OrderedMap<std::string, std::optional<std::string>> withGaps = {
      {"a", std::nullopt}, {"", ""}, {"c", "3"}};
  EXPECT_EQ(StringUtils::DictionaryToQuery(withGaps), "=&c=3");
}

TEST(Wildcards, MatchNamesAndPaths) {
  const struct {
    const char* Pattern;
    const char* Value;
    bool Fits;
  } cases[] = {
      {"errors.*", "Errors.login_error", true},
      {"a?", "a", false},
      {"a?", "añ", true},
      {"*", "", true},
      {"A*", "abc", true},
      {"a*c*e", "abcde", true},
      {"a*c", "abcd", false},
      {"a/*/c", "a/b/c", true},
      {"a/*/c", "a/b/x/c", false},
      {"a/**/c", "a/b/x/c", true},
      {"a/**/c", "a/b/c", true},
      {"a/**/b/**", "a/1/b/2", true},
      {"a/**/b/**", "a/1/b/2/3", false},
      {"*/b", "a/b", true},
      {"*b", "a/b", false},
      {"ab", "a", false},
      {"", "", true},
      {"", "a", false},
  };
  for (const auto& one : cases)
    EXPECT_EQ(StringUtils::GlobMatch(one.Pattern, one.Value), one.Fits) << one.Pattern << " " << one.Value;
  std::string many;
  for (int i = 0; i < 30; ++i) many += "*a";
  EXPECT_FALSE(
      StringUtils::GlobMatch(many + "*b", std::string(200, 'a')));  // must not try every way to spread the stars
}

TEST(Strings, ChangeTheirCaseAndLines) {
  // For snake case each capital begins a word, so "ID" becomes "i_d". Camel case drops underscores
  // and raises the letter after them, which cannot bring back the capitals of "ID".
  const struct {
    const char* Text;
    const char* Snake;
    const char* Camel;
  } names[] = {{"LevelDataID", "level_data_i_d", "LevelDataID"},
               {"level_data_id", "level_data_id", "LevelDataId"},
               {"_Ab", "ab", "Ab"},
               {"___", "", ""},
               {"__a__b", "a__b", "AB"},
               {"Tile_bundle", "tile_bundle", "TileBundle"}};
  for (const auto& name : names) {
    EXPECT_EQ(StringUtils::ToSnakeCase(name.Text, true), name.Snake);
    EXPECT_EQ(StringUtils::ToCamelCase(name.Text), name.Camel);
  }
  // Without the flag, leading underscores stay, and the capital adds one more.
  EXPECT_EQ(StringUtils::ToSnakeCase("_Ab", false), "__ab");

  // Lines end at "\n" or "\r\n"; a lone "\r" is ordinary text. Even an empty text counts as one
  // line.
  EXPECT_EQ(StringUtils::SplitLines("a\r\n\nb\rc\r"), (std::vector<std::string_view>{"a", "", "b\rc\r"}));
  EXPECT_EQ(StringUtils::SplitLines("").size(), 1u);
  EXPECT_EQ(StringUtils::FixNewLines("a\r\nb\r\n\r"), "a\nb\n\r");
  EXPECT_EQ(StringUtils::FixNewLines("\na\r\nb\n", true), "\r\na\r\nb\r\n");
}

TEST(Strings, AreTakenApartAndPutTogether) {
  EXPECT_EQ(StringUtils::CombineUri("base", "//x/"), "base/x/");
  EXPECT_EQ(StringUtils::ParseServer("host:80:1").Port, 80);
  EXPECT_EQ(StringUtils::ParseServer("host:x").Address, "host");
  EXPECT_EQ(StringUtils::GetCommonPrefix({"caña", "cañón", "cañ"}), "cañ");
  EXPECT_EQ(StringUtils::GetCommonPrefix({"caña", "caéa"}), "ca");  // the letters begin with the same byte
  EXPECT_EQ(StringUtils::GetVersionPart("1.20.3", 1), 20);
  // The sum fits -1 for each case: a part that is no number, an index below zero and an empty
  // text.
  EXPECT_EQ(
      StringUtils::GetVersionPart("1.x", 1) + StringUtils::GetVersionPart("1", -1) + StringUtils::GetVersionPart("", 0),
      -3);
  // One suffix is removed at most: ".json" is not at the end while ".txt" is, and the ".json" this
  // uncovers stays. The empty suffix changes nothing.
  EXPECT_EQ(StringUtils::RemoveSuffixes("a.json.txt", {"", ".json", ".txt", "a"}), "a.json");
  EXPECT_EQ(StringUtils::GetIsoTimeStr(DateTime(2024, 1, 31, 23, 59, 58)), "20240131T235958Z");
  EXPECT_EQ(StringUtils::GetIsoTimeStr("20240229"), "20240229T000000Z");
  EXPECT_THROW(StringUtils::GetIsoTimeStr("2024-2-9"), std::invalid_argument);
  // The bytes are UTF-16 with the low byte first. The length 4 is given because the text contains
  // zero bytes, at which a plain literal would end.
  EXPECT_EQ(StringUtils::GetBytes("añ"), std::string("a\0\xF1\0", 4));
  EXPECT_EQ(StringUtils::GetString(StringUtils::GetBytes("añ𝄞")), "añ𝄞");
  EXPECT_EQ(StringUtils::DictToString({{"a", "1"}, {"b", "2"}}), "a='1' b='2' ");
  // A missing item is left out together with its separator, whereas an empty one keeps its place.
  EXPECT_EQ(StringUtils::Join(std::vector<std::optional<std::string>>{"", std::nullopt, "b"}, ","), ",b");
  EXPECT_EQ(StringUtils::Join({1, 2}), "1, 2");
}

TEST(Strings, ShowLargeAmountsShort) {
  // Amounts up to 10000 are shown in full, and so is the negative one. The unit is picked before
  // rounding: 9999999 is 9999.999 thousand, which rounds to 10000.00K and does not move on to M.
  const std::pair<std::int64_t, const char*> cases[] = {{10000, "10000"},       {-20000, "-20000"},
                                                        {10001, "10.00K"},      {10125, "10.13K"},
                                                        {9999999, "10000.00K"}, {25000000, "25.00M"}};
  for (const auto& [amount, text] : cases) EXPECT_EQ(Formatters::ResourceAmount(amount), text);
}

using EmailTest = Testing::EngineTest;

TEST_F(EmailTest, ALetterKeepsItsBlanksAndSigns) {
  std::string opened;
  Engine::Device::Get().Browser = [&](const std::string& url) { opened = url; };
  EmailUtils::SendEmail("help@example.com", "1 + 1?", "a&b\n");
  // Blanks become %20 and the plus %2B, so the two cannot be confused, and an escaped '&' does not
  // end the body early.
  EXPECT_EQ(opened, "mailto:help@example.com?subject=1%20%2B%201%3F&body=a%26b%0A");
}

}  // namespace
}  // namespace Veltrane
