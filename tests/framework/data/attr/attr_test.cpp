/*
 * Pins down how the attribute tree behaves: values, lists and dictionaries behind one handle,
 * Attr. Reading is forgiving, so missing paths and unfit kinds give empty or zero results, while a
 * few list calls and decimal conversions throw. Copied handles share their nodes until Clone,
 * which the tests use to change a tree through one handle and read it through another. The last
 * tests cover the number texts and decimals on which the conversions rest.
 */
#include "framework/data/attr/attr.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

#include "framework/data/attr/forms/attr_extensions.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/numbers/number_text.h"

namespace Veltrane {
namespace {

constexpr double kInfinity = std::numeric_limits<double>::infinity();
constexpr double kNaN = std::numeric_limits<double>::quiet_NaN();

Decimal Dec(std::string_view text) {
  // An unreadable text throws here instead of quietly putting a wrong decimal into a case.
  return Decimal::Parse(text).value();
}

TEST(Attr, WhatIsMissingReadsAsEmpty) {
  const AttrDic tree{{"list", AttrList::Of(1, Attr(), "three")}, {"none", Attr()}, {"value", 7}};
  EXPECT_EQ(tree["no"]["such"][3]["way"].ToInt(), 0);
  EXPECT_EQ(tree["value"]["inside"].ToString(), "");
  EXPECT_EQ(tree["value"].AsList().Count() + tree["value"].AsDic().Count(), 0);
  // A list asked for as a value gives an empty value, not its text.
  EXPECT_EQ(tree.GetValue("list").AttrValueType(), AttrValueType::EMPTY);
  EXPECT_EQ(tree["list"].AsList().ToList<std::string>(), (std::vector<std::string>{"1", "", "three"}));
  EXPECT_EQ(tree["list"]["2"], "three");  // as a dictionary its keys are the indexes
  EXPECT_TRUE(tree["none"].IsNone());
  // A missing entry reads as an empty value, which differs from an entry that holds no node;
  // IsNullOrEmpty accepts both.
  EXPECT_FALSE(tree["no"].IsNone());
  EXPECT_TRUE(Attr::IsNullOrEmpty(tree["no"]) && Attr::IsNullOrEmpty(tree["none"]));
  // An empty dictionary is still something.
  EXPECT_FALSE(Attr::IsNullOrEmpty(AttrDic()));
  EXPECT_EQ(tree["none"]["deeper"].ToBool(), false);
  AttrValue missing = tree["no"].AsValue();
  // The value handed out for a missing path is not tied to the tree, and being empty it stays
  // empty even when set.
  missing.SetInt(5);
  EXPECT_TRUE(Attr::IsNullOrEmpty(missing) && Attr::IsNullOrEmpty(tree["no"]));
}

TEST(Attr, ValuesTurnIntoEachOther) {
  const struct {
    Attr Value;
    // A text is true only when it spells true, whatever its case and outer spaces, so "1" is
    // false. A number is true when it is not zero.
    bool Bool;
    // A text with a fraction, an exponent or too large a number gives 0. A long keeps its low 32
    // bits, so 4294967297, which is 2^32 + 1, gives 1. A double is cut towards zero and held at
    // the limits.
    std::int32_t Int;
    std::int64_t Long;
    double Double;
    // Null marks a number beyond the decimal range, where the conversion throws. An unreadable
    // text gives "0.0", an empty value "0".
    const char* Decimal;
    // Doubles are written with at most 15 digits, as the third shows.
    const char* Text;
  } cases[] = {
      {AttrValue(), false, 0, 0, 0, "0", ""},
      {" 42 ", false, 42, 42, 42, "42", " 42 "},
      {"4.2", false, 0, 0, 4.2, "4.2", "4.2"},
      {"1e3", false, 0, 0, 1000, "1000", "1e3"},
      {"1,000", false, 0, 0, 0, "0.0", "1,000"},
      {"3000000000", false, 0, 3000000000, 3e9, "3000000000", "3000000000"},
      {" TRUE\n", true, 0, 0, 0, "0.0", " TRUE\n"},
      {"1", false, 1, 1, 1, "1", "1"},
      {"inf", false, 0, 0, 0, "0.0", "inf"},
      {true, true, 1, 1, 1, "1", "true"},
      {-3, true, -3, -3, -3, "-3", "-3"},
      {std::int64_t(4294967297), true, 1, 4294967297, 4294967297, "4294967297", "4294967297"},
      {-2.9, true, -2, -2, -2.9, "-2.9", "-2.9"},
      {-0.0, false, 0, 0, 0, "0", "0"},
      {1e300, true, INT32_MAX, INT64_MAX, 1e300, nullptr, "1E+300"},
      {-kInfinity, true, INT32_MIN, INT64_MIN, -kInfinity, nullptr, "-Infinity"},
      {1.0 / 3, true, 0, 0, 1.0 / 3, "0.333333333333333", "0.333333333333333"},
      {Dec("-1.50"), true, -1, -1, -1.5, "-1.50", "-1.50"},
      {Dec("0.00"), false, 0, 0, 0, "0.00", "0.00"},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.Text);
    EXPECT_EQ(one.Value.ToBool(), one.Bool);
    EXPECT_EQ(one.Value.ToInt(), one.Int);
    EXPECT_EQ(one.Value.ToLong(), one.Long);
    EXPECT_EQ(one.Value.ToDouble(), one.Double);
    EXPECT_EQ(one.Value.ToFloat(), static_cast<float>(one.Double));
    EXPECT_EQ(one.Value.ToString(), one.Text);
    if (one.Decimal) {
      EXPECT_EQ(one.Value.ToDecimal().ToString(), one.Decimal);
    } else {
      EXPECT_THROW(one.Value.ToDecimal(), std::overflow_error);
    }
  }
  // A decimal that does not fit throws, unlike a long, which wraps, or a double, which stops at
  // the limit.
  EXPECT_THROW(Attr(Dec("3000000000")).ToInt(), std::overflow_error);
  // The fraction is cut before the range is checked, so this still fits.
  EXPECT_EQ(Attr(Dec("-9223372036854775808.9")).ToLong(), INT64_MIN);
  // Goes by the short text of the float; widened to a double first it would show as
  // 0.100000001490116.
  EXPECT_EQ(Attr(0.1f).ToDecimal().ToString(), "0.1");
}

TEST(Attr, SettersKeepTheKind) {
  AttrValue text("x"), boolean(false), whole(0), large(std::int64_t(0)), fraction(0.5f), real(0.5), decimal(Dec("1"));
  text.SetBool(true);
  // A text set from a boolean gets a capital letter, while a boolean node writes itself as "true".
  EXPECT_EQ(text.ToString(), "True");
  // Setting minds the case: "false", "0" and blank text give false, and "False" counts as true.
  const std::pair<const char*, bool> booleans[] = {
      {" true ", true}, {"false", false}, {"0", false}, {"False", true}, {" ", false}};
  for (const auto& [given, expected] : booleans) {
    boolean.SetString(given);
    EXPECT_EQ(boolean.ToBool(), expected) << given;
  }
  // Each setter turns the given value into the node's own kind, so 2.7 is cut to 2 in a whole
  // number.
  whole.SetDouble(2.7);
  large.SetFloat(3e9f);
  fraction.SetInt(5);
  // Setting accepts group separators, although reading the text "1,000" as a number gives 0.
  real.SetString("1,234.5");
  decimal.SetBool(true);
  EXPECT_EQ(AttrList::Of(whole, large, fraction, real, decimal).ToString(), "[2,3000000000,5,1234.5,1.0]");
  for (AttrValue* number : {&whole, &large, &fraction, &real, &decimal}) {
    number->SetString(" 12 ");
    EXPECT_EQ(number->ToString(), "12");
    // Unreadable text resets the number to zero; the 12 from before is not kept.
    number->SetString("twelve");
    EXPECT_EQ(number->ToString(), "0");
  }
  // A minus may trail the number, but two signs, a lone sign or an exponent make the text
  // unreadable.
  for (const auto& [given, expected] : {std::pair("1e3", "0"), {"1,000.50-", "-1000.50"}, {"-5-", "0"}, {"-", "0"}}) {
    decimal.SetString(given);
    EXPECT_EQ(decimal.ToString(), expected) << given;
  }
  EXPECT_EQ(whole.AttrValueType(), AttrValueType::INT);
  EXPECT_EQ(fraction.AttrValueType(), AttrValueType::FLOAT);
}

TEST(Attr, NodesAreSharedUntilTheyAreCloned) {
  Attr inner;
  {
    AttrDic tree = JsonAttrParser::SimpleParse(R"({"a": {"b": [1, 2]}, "c": "gone with the rest"})").AsDic();
    // Holds the node itself, which therefore outlives the tree declared in this block.
    inner = tree["a"];
    const AttrDic copy = tree.Clone().AsDic();
    // AsValue gives a handle on the same node, so the 5 shows through inner but not in the clone.
    tree["a"]["b"][0].AsValue().SetInt(5);
    tree["a"]["b"].AsList().Add(tree["c"]);
    EXPECT_EQ(copy["a"].ToString(), R"({"b":[1,2]})");
    // Puts another node under the key; the old one, still held by inner, is left as it was.
    tree.Set("a", 0);
  }
  EXPECT_EQ(inner.ToString(), R"({"b":[5,2,gone with the rest]})");

  AttrDic dictionary{{"1", 1}};
  Attr moved = std::move(dictionary);
  // A dictionary that was moved from starts over with nodes of its own and does not write into the
  // moved one.
  dictionary.Set("2", 2);
  EXPECT_EQ(moved.ToString() + dictionary.ToString(), R"({"1":1}{"2":2})");

  Attr deep;
  for (int i = 0; i < 200000; ++i) deep = AttrList::Of(std::move(deep));  // freed without recursion
}

TEST(Attr, EqualityIsDeepAndMindsTheKind) {
  const auto parse = [](const char* json) { return JsonAttrParser::SimpleParse(json); };
  // The order of keys does not count, the order of a list does.
  EXPECT_TRUE(parse(R"({"a": 1, "b": [true, null]})") == parse(R"({"b": [true, null], "a": 1})"));
  EXPECT_FALSE(parse("[1, 2]") == parse("[2, 1]"));
  EXPECT_FALSE(parse("[]") == parse("{}"));
  // The same number in two kinds is not equal; the kinds are compared along with the values.
  EXPECT_FALSE(Attr(1) == Attr(std::int64_t(1)));
  EXPECT_FALSE(Attr(1) == Attr(1.0));
  EXPECT_FALSE(Attr() == Attr(AttrValue()));
  EXPECT_TRUE(Attr(0.0f) == Attr(-0.0f));
  // Decimals compare by amount, so a differing scale does not matter.
  EXPECT_TRUE(Attr(Dec("1.5")) == Attr(Dec("1.500")));
  EXPECT_FALSE(Attr(Dec("15")) == Attr(Dec("1.5")));
  const Attr nan = kNaN;
  // Even one and the same node is unequal here, so comparing must not take a short cut through
  // identity.
  EXPECT_FALSE(nan == nan);

  // A plain value is compared after the node has turned into its type.
  const Attr text = "3.0";
  // As a double the text is 3, as an int it is 0 because of its fraction, and as a boolean it is
  // false, so all four hold at once.
  EXPECT_TRUE(text == "3.0" && text == 3.0 && text == 0 && text == false);
  EXPECT_TRUE(text != "3");
  // Equal trees must hash alike; the next line shows that the order of items enters the hash.
  EXPECT_EQ(parse("[1, [2, 3]]").GetHashCode(), parse("[1, [2, 3]]").GetHashCode());
  EXPECT_NE(parse("[1, [2, 3]]").GetHashCode(), parse("[1, [3, 2]]").GetHashCode());
}

TEST(Attr, DictionariesKeepTheirOrderAndListsTheirBounds) {
  AttrDic dictionary{{"b", 1}, {"a", 2}};
  // Setting a key that exists keeps its place, so b stays ahead of a.
  dictionary.Set("b", "new");
  dictionary.SetValue("c", 3.5f);
  EXPECT_EQ(dictionary.Keys(), (std::vector<std::string>{"b", "a", "c"}));
  EXPECT_TRUE(dictionary.Remove("b"));
  EXPECT_FALSE(dictionary.Remove("b"));
  EXPECT_TRUE(dictionary.ContainsValue(2));
  EXPECT_FALSE(dictionary.ContainsValue("2"));
  EXPECT_EQ(dictionary.ToDictionary<int>().at("c"), 3);

  AttrList list(std::vector<std::string>{"x", "y"});
  // The count itself is a valid place and appends. With three items afterwards, 4 lies one beyond
  // it.
  EXPECT_TRUE(list.Insert(2, "z"));
  EXPECT_FALSE(list.Insert(4, "z") || list.Insert(-1, "z"));
  // Get answers with an empty node past the end but throws below zero, while GetValue, Set and
  // RemoveAt also throw at the count.
  EXPECT_TRUE(Attr::IsNullOrEmpty(list.Get(3)));
  EXPECT_THROW(list.Get(-1), std::out_of_range);
  EXPECT_THROW(list.GetValue(3), std::out_of_range);
  EXPECT_THROW(list.Set(3, "z"), std::out_of_range);
  EXPECT_THROW(list.RemoveAt(3), std::out_of_range);
  list.SetAllowDuplicates(false);
  // Every call has to refuse for the next to run. Setting "x" over the very item that holds it is
  // refused as well.
  EXPECT_FALSE(list.Add("x") || list.Set(0, "x") || list.Insert(0, "y"));
  // The clone does not inherit the ban on duplicates.
  EXPECT_TRUE(list.Clone().AsList().Add("x"));
  EXPECT_TRUE(list.Remove("x"));
  EXPECT_EQ(list.IndexOf("z"), 1);
}

TEST(Attr, TurnsIntoPlainObjects) {
  const Attr tree = JsonAttrParser::SimpleParse(R"({"a": [1.5, 4294967297, null]})");
  // With low precision a double becomes a float and a long an int, which leaves 1 of 4294967297. A
  // null becomes an empty any in both cases.
  for (bool useLowPrecision : {false, true}) {
    const auto object = AttrExtensions::ToObject(tree, useLowPrecision);
    const auto list = std::any_cast<std::vector<std::any>>(
        std::any_cast<const Engine::OrderedMap<std::string, std::any>&>(object).at("a"));
    EXPECT_EQ(list[0].type(), useLowPrecision ? typeid(float) : typeid(double));
    EXPECT_EQ(useLowPrecision ? std::any_cast<std::int32_t>(list[1]) : std::any_cast<std::int64_t>(list[1]),
              useLowPrecision ? 1 : 4294967297);
    EXPECT_FALSE(list[2].has_value());
  }
}

TEST(NumberTexts, HaveAFixedCountOfDigits) {
  // General keeps 15 digits of a double, so 0.1 + 0.2 reads 0.3 and 99999999999999.99 rounds up.
  // Exact uses up to 17 digits where they are needed. Both move to an exponent for 1e15 and for
  // 0.0000015, but not for 0.00001.
  const struct {
    double Number;
    const char* General;
    const char* Exact;
  } cases[] = {
      {2, "2", "2"},
      {0.1, "0.1", "0.1"},
      {0.1 + 0.2, "0.3", "0.30000000000000004"},
      {0.00001, "0.00001", "0.00001"},
      {0.0000015, "1.5E-06", "1.5E-06"},
      {1.5e-7, "1.5E-07", "1.5E-07"},
      {123456789012345, "123456789012345", "123456789012345"},
      {1e15, "1E+15", "1E+15"},
      {-1234567890123456.75, "-1.23456789012346E+15", "-1234567890123456.8"},
      {1e-300, "1E-300", "1E-300"},
      {99999999999999.99, "100000000000000", "99999999999999.984"},
  };
  for (const auto& one : cases) {
    EXPECT_EQ(NumberText::General(one.Number), one.General);
    EXPECT_EQ(NumberText::Exact(one.Number), one.Exact);
    // Exact must lead back to the same double, which General cannot promise.
    EXPECT_EQ(NumberText::Read<double>(one.Exact), one.Number);
  }
  // A float gets seven digits in General, which rounds 123456789.
  EXPECT_EQ(NumberText::General(123456789.0f), "1.234568E+08");
  EXPECT_EQ(NumberText::Exact(16777216.0f), "16777216");
}

TEST(Decimals, KeepTheirScaleAndRoundWhatDoesNotFit) {
  // The digits without their point may reach 79228162514264337593543950335, which is 2^96 - 1. A
  // whole number above that is refused, while a fraction gives up its last digits:
  // 7.9228162514264337593543950336 ends in 034 after rounding. No more than 28 decimals are kept,
  // so 1e-2000000000 becomes zero. Null stands for text that gives no decimal.
  const std::pair<const char*, const char*> cases[] = {
      {" +12.50 ", "12.50"},
      {"-0.0", "0.0"},
      {".5e-2", "0.005"},
      {"1.25E3", "1250"},
      {"79228162514264337593543950335", "79228162514264337593543950335"},
      {"79228162514264337593543950336", nullptr},
      {"7.9228162514264337593543950336", "7.922816251426433759354395034"},
      {"0.00000000000000000000000000005", "0.0000000000000000000000000000"},  // half goes to the even neighbour
      {"0.00000000000000000000000000015", "0.0000000000000000000000000002"},
      {"1e-2000000000", "0.0000000000000000000000000000"},
      {"1e29", nullptr},
      {"0e99", "0"},
      {"1.2.3", nullptr},
      {"1e", nullptr},
      {"", nullptr},
  };
  for (const auto& [text, expected] : cases) {
    const auto decimal = Decimal::Parse(text);
    EXPECT_EQ(decimal ? decimal->ToString() : "none", expected ? expected : "none") << text;
  }
}

}  // namespace
}  // namespace Veltrane
