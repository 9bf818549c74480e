/*
 * Checks the other shapes a tree can take: URL queries, patches between two trees and records
 * parsed by their type name. Trees are given and compared as JSON through the two helpers Parse
 * and Write. Patches change the data they are handed, so the tests look at the same handle
 * afterwards or clone it first. Random trees tie Diff and Patch together: the steps of a
 * difference must lead from one tree to the other.
 */
#include <gtest/gtest.h>

#include <random>

#include "framework/data/attr/forms/url_query_attr.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/extras/data/attr_patcher.h"
#include "framework/extras/data/family_parser.h"

namespace Veltrane {
namespace {

Attr Parse(std::string_view json) {
  return JsonAttrParser::SimpleParse(json);
}
std::string Write(const Attr& attr) {
  return JsonAttrSerializer().Serialize(attr);
}

TEST(UrlQueries, AreReadIntoNestedTexts) {
  // Empty brackets append and a number names a place, with empty texts filling the gap before it.
  // A named key turns a list into a dictionary whose keys are the old indexes. A later plain value
  // replaces what was built under its name, and the other way round. The key %2541 is decoded
  // twice, to A, the value once, to %41; a plus and a lone percent sign stay as they are.
  const std::pair<std::string, std::string_view> cases[] = {
      {"??a=1&&b=2 ", R"({"a":"1","b":"2"})"},
      {"a&b", R"({"":["a","b"]})"},
      {"a[2]=x", R"({"a":["","","x"]})"},
      {"a[]=1&a[]=2&a[0][k]=3", R"({"a":[{"k":"3"},"2"]})"},
      {"a[0]=x&a[k]=y", R"({"a":{"0":"x","k":"y"}})"},
      {"a=1&a[b]=2", R"({"a":{"b":"2"}})"},
      {"a[b]=2&a=1", R"({"a":"1"})"},
      {"a=b=c", R"({"a":"b"})"},
      {"%2541=%2541&c=x+y%", R"({"A":"%41","c":"x+y%"})"},
      {"=x&y", R"({"":["y"]})"},
      {"a[][]=1&a[][]=2", R"({"a":[["1"],["2"]]})"},
  };
  for (const auto& [query, json] : cases) EXPECT_EQ(Write(UrlQueryAttrParser().Parse(query)), json) << query;

  std::string deep = "a", wide;
  for (int i = 0; i < 100000; ++i) deep += "[b]";
  // A short text that asks for 1000 lists of 1000 places, a million items in all.
  for (int i = 0; i < 1000; ++i) wide += "a" + std::to_string(i) + "[999]=&";
  // Negative and huge indexes, deep nesting and a large total all end in the same exception.
  for (const std::string& hostile : {std::string("a[-1]=x"), std::string("a[2000000000]=x"), deep + "=x", wide}) {
    EXPECT_THROW(UrlQueryAttrParser().Parse(hostile), std::out_of_range) << hostile.substr(0, 20);
  }
}

TEST(UrlQueries, AreWrittenWithBrackets) {
  // Brackets that express nesting are written plainly, while one inside a key is escaped. An empty
  // dictionary writes nothing but keeps its separator, hence the double &.
  const std::pair<std::string_view, std::string_view> cases[] = {
      {R"({"a": 1, "b": {"c": ["x y", true]}})", "a=1&b[c][]=x%20y&b[c][]=true"},
      {R"({"a": null, "b": {}, "c[": 0.5})", "a=&&c%5B=0.5"},
      {R"(["a", "b"])", "a&b"},
      {"5", "5"},
  };
  for (const auto& [json, query] : cases) EXPECT_EQ(UrlQueryAttrSerializer().Serialize(Parse(json)), query);
}

// ---------------------------------------------------------------- patches

TEST(Patches, ApplyStepsInPlace) {
  // In a path "~0" stands for a tilde, and "a~b" reaches the key "a/b"; the leading slash may be
  // missing. A refused step gives false and leaves the data as it was, as when a node is moved
  // into itself. Copying from a missing place succeeds and writes null. Test minds the kind, so 1
  // is not "1", and the name of an operation minds its case.
  const struct {
    const char* Data;
    const char* Step;
    bool IsDone;
    const char* Result;
  } cases[] = {
      {R"({"a/b": 1})", R"({"op": "replace", "path": "/a~b", "value": 2})", true, R"({"a/b":2})"},
      {R"({"a~b": 1})", R"({"op": "remove", "path": "a~0b"})", true, "{}"},
      {"[1,2]", R"({"op": "add", "path": "/1", "value": [3]})", true, "[1,[3],2]"},
      {"[1,2]", R"({"op": "add", "path": "/3", "value": 3})", false, "[1,2]"},
      {"[1,2]", R"({"op": "replace", "path": "", "value": {}})", false, "[1,2]"},
      {R"({"a": 1})", R"({"op": "add", "path": "/a/b", "value": 2})", false, R"({"a":1})"},
      {R"({"a": [1, 2], "b": {}})", R"({"op": "move", "from": "/a/0", "path": "/b/c"})", true,
       R"({"a":[2],"b":{"c":1}})"},
      {R"({"a": {"b": 1}})", R"({"op": "move", "from": "/a", "path": "/a/b/c"})", false, R"({"a":{"b":1}})"},
      {R"({"a": [1]})", R"({"op": "copy", "from": "/a", "path": "/a/0"})", true, R"({"a":[[1],1]})"},
      {R"({"a": [1]})", R"({"op": "copy", "from": "/x", "path": "/y"})", true, R"({"a":[1],"y":null})"},
      {R"({"a": [1]})", R"({"op": "test", "path": "/a/0", "value": 1})", true, R"({"a":[1]})"},
      {R"({"a": [1]})", R"({"op": "test", "path": "/a/0", "value": "1"})", false, R"({"a":[1]})"},
      {"{}", R"({"op": "Add", "path": "/a", "value": 1})", false, "{}"},
  };
  for (const auto& one : cases) {
    // Patch works on the nodes behind this handle, so the constant handle shows the result.
    const Attr data = Parse(one.Data);
    EXPECT_EQ(AttrPatcher::Patch(AttrList::Of(Parse(one.Step)), data), one.IsDone) << one.Step;
    EXPECT_EQ(Write(data), one.Result) << one.Step;
  }
  const Attr data = Parse(R"({"a": 1, "b": [2]})");
  // The target is bad although the source exists; the comparison below shows that "a" was not
  // taken out before the failure.
  EXPECT_THROW(AttrPatcher::Move("/a", "/b/-", data), std::invalid_argument);
  EXPECT_THROW(AttrPatcher::Remove("/b/1", data), std::out_of_range);
  EXPECT_TRUE(data == Parse(R"({"a": 1, "b": [2]})"));

  AttrList unlike = AttrList::Of(1, 2);
  unlike.SetAllowDuplicates(false);
  EXPECT_TRUE(AttrPatcher::Replace("/0", 2, unlike));  // refused by the list, yet done
  EXPECT_TRUE(AttrPatcher::Replace("/0", 3, unlike));
  // The refused 2 changed nothing, and the 3, which is no duplicate, took the first place.
  EXPECT_EQ(Write(unlike), "[3,2]");
}

/// Some tree of a few nodes, with keys that are hard to write in a path.
Attr AnyTree(std::mt19937& random, int depth = 0) {
  // Gives a number from 0 to count - 1.
  const auto below = [&](unsigned count) { return random() % count; };
  constexpr const char* keys[] = {"a", "b", "", "a/b", "~", "0", ":token:"};
  // The root is a dictionary. The three levels below it become a dictionary or a list in one case
  // of five each and otherwise a leaf; from depth 4 on there are leaves alone, which ends the
  // recursion.
  switch (depth == 0 ? 1 : depth < 4 ? below(5) : 0) {
    case 1: {
      AttrDic dictionary;
      // Keys may be drawn twice and then overwrite, so fewer entries than the count can result.
      for (unsigned count = below(6); count > 0; --count) dictionary.Set(keys[below(7)], AnyTree(random, depth + 1));
      return dictionary;
    }
    case 2: {
      AttrList list;
      for (unsigned count = below(5); count > 0; --count) list.Add(AnyTree(random, depth + 1));
      return list;
    }
    default:
      // So few different leaves that the two trees often share some, which gives Diff equal parts
      // to meet.
      return below(2) ? Attr(static_cast<int>(below(3))) : Attr("x");
  }
}

TEST(Patches, OfADifferenceLeadFromOneTreeToTheOther) {
  // Seeded from the test run, so that running with the same seed draws the same trees.
  std::mt19937 random(static_cast<unsigned>(::testing::UnitTest::GetInstance()->random_seed()));
  for (int i = 0; i < 2000; ++i) {
    // Patch changes its data in place; the clone keeps from intact for the message.
    const Attr from = AnyTree(random), to = AnyTree(random), changed = from.Clone();
    // The steps pass through their JSON text, so they must also survive being written and read.
    const AttrList steps = Parse(Write(AttrPatcher::Diff(from, to))).AsList();
    ASSERT_TRUE(AttrPatcher::Patch(steps, changed)) << Write(steps);
    ASSERT_TRUE(changed == to) << Write(from) << "\n" << Write(to) << "\n" << Write(steps);
  }
}

TEST(Patches, CannotNestATreeTooDeeply) {
  AttrDic data{{"a", AttrList()}};
  int moves = 0;
  // Each round puts "a" into a new list and moves that back to "a", one level deeper with short
  // paths throughout. The loop has to end through a refusal, well before its own limit of 2000.
  for (bool isDone = true; isDone && moves < 2000; ++moves) {
    isDone = AttrPatcher::Add("/b", AttrList(), data) && AttrPatcher::Move("/a", "/b/0", data) &&
             AttrPatcher::Move("/b", "/a", data);
  }
  EXPECT_GT(moves, 100);
  EXPECT_LT(moves, 600);
}

// ---------------------------------------------------------------- records of a family

struct SumParser : IChildParser<int> {
  std::string Name() const override { return "sum"; }
  // Called with the family that holds this parser. The pointer does not own it, since the family
  // already owns its parsers.
  void SetParent(const FamilyParser<int>* parent) override { Parent = parent; }
  int Parse(const Attr& data) const override {
    int sum = 0;
    // Plain values are added directly; anything else goes back to the family, which picks a parser
    // by its type.
    for (const Attr& item : data.AsList()) sum += item.IsValue() ? item.ToInt() : Parent->Parse(item);
    return sum;
  }
  const FamilyParser<int>* Parent = nullptr;
};

TEST(Families, ParseARecordByItsTypeName) {
  const FamilyParser<int> family({std::make_shared<SumParser>()});
  // The inner record gives 2 + 3 = 5, and the outer adds its 1.
  EXPECT_EQ(family.Parse(Parse(R"({"type": "sum", "value": [1, {"type": "sum", "value": [2, 3]}]})")), 6);
  // An empty value gives the default of the result type without needing a parser.
  EXPECT_EQ(family.Parse(AttrValue()), 0);
  try {
    // The name is compared with its case, so "Sum" does not find "sum".
    family.Parse(Parse(R"({"type": "Sum"})"));
    ADD_FAILURE();
  } catch (const std::logic_error& error) {
    EXPECT_STREQ(error.what(), "No parser for type 'Sum' found.");
  }
}

}  // namespace
}  // namespace Veltrane
