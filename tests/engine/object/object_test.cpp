/*
 * Exercises the object layer: events, references to objects that may go, ordered maps, text
 * formatting, and the type descriptions that drive reading, writing and copying of fields. The
 * first half calls these parts directly on small listeners and literals. The second half declares
 * sample types whose Describe functions name their fields; readers, writers and the copier then
 * work from Type::Of of such a type and a pointer to the object. A class that is met only by its
 * name in JSON has to be asked for through Type::Of beforehand.
 */
#include <gtest/gtest.h>

#include "engine/object/console.h"
#include "engine/object/copy.h"
#include "engine/object/event.h"
#include "engine/object/ordered_map.h"
#include "engine/object/record.h"
#include "engine/object/text.h"
#include "engine/object/type.h"

namespace Engine {
namespace {

// A second base beside Object, so a pointer to it usually holds another address than a pointer to
// the whole Listener. The tests on handler identity and on Ref depend on that difference.
struct IListener {
  virtual ~IListener() = default;
  virtual void Hear(int value) = 0;
};

struct Listener : Object, IListener {
  void Hear(int value) override { Heard.push_back(value); }
  // Removes its own handler while the event is still walking its list. Source must point to the
  // event that is being raised.
  void HearOnce(int value) {
    Hear(value);
    *Source -= Method<&Listener::HearOnce>(this);
  }
  void Fail(int) { throw std::runtime_error("broken"); }
  std::vector<int> Heard;
  Event<int>* Source = nullptr;
};

TEST(Events, HandlersAreComparedByMethodAndObject) {
  Event<int> event;
  auto one = std::make_shared<Listener>(), other = std::make_shared<Listener>();
  IListener* face = one.get();
  event += Method<&Listener::Hear>(one.get());
  event += Method<&Listener::Hear>(other.get());
  // Takes out the handler of one object only; the same method on the other object stays
  // subscribed.
  event -= Method<&Listener::Hear>(one.get());
  // Adding, removing and adding again leaves a single handler. If the removal through the
  // interface pointer found no match, one would hear 1 twice and the check on its list would fail.
  event += Method<&IListener::Hear>(one.get());
  event -= Method<&IListener::Hear>(face);  // of the same object, whichever class it is seen as
  event += Method<&IListener::Hear>(face);
  event.Raise(1);
  EXPECT_EQ(one->Heard, std::vector{1});
  EXPECT_EQ(other->Heard, std::vector{1});

  other.reset();  // its handler does nothing from now on
  event.Raise(2);
  EXPECT_EQ(one->Heard, (std::vector{1, 2}));
}

void Append(std::string& text) {
  text += "f";
}

// Two additions and one removal leave one handler, so the text is "f". It would be "ff" if Append
// and &Append counted as different functions.
TEST(Events, AFunctionIsItselfHoweverItIsWritten) {
  Event<std::string&> event;
  event += Append;
  event += &Append;
  event -= &Append;
  std::string text;
  event.Raise(text);
  EXPECT_EQ(text, "f");
  event -= Append;
  EXPECT_TRUE(event.IsEmpty());
}

// The first raise meets a handler that removes itself, two that throw, and two ordinary ones
// behind them. Both of the last must still hear 1. The second raise reaches only the Hear of last,
// since the others have been removed by then.
TEST(Events, AWalkIsNotDisturbedAndAFailureStopsNobody) {
  Event<int> event;
  auto one = std::make_shared<Listener>(), last = std::make_shared<Listener>();
  one->Source = &event;
  event += Method<&Listener::HearOnce>(one.get());
  event += Method<&Listener::Fail>(one.get());
  event += Method<&Listener::Fail>(last.get());
  event += Method<&Listener::Hear>(last.get());
  int fromClosure = 0;
  // Held in a variable because the removal below needs the very handler that was added.
  const Event<int>::Handler closure = [&](int value) { fromClosure += value; };
  event += closure;
  std::vector<std::string> logged;
  const Console::Listener::Handler log = [&](const std::string& line, const std::string&, LogType) {
    logged.push_back(line);
  };
  // Subscribed just around the raise, as the handler writes to a local list. Two handlers fail:
  // one exception reaches the caller, the other becomes the single logged line.
  Console::Received() += log;
  EXPECT_THROW(event.Raise(1), std::runtime_error);
  Console::Received() -= log;
  EXPECT_EQ(logged.size(), 1u) << "the raiser hears only of the first failure";
  event -= Method<&Listener::Fail>(one.get());
  event -= Method<&Listener::Fail>(last.get());
  event -= closure;
  event.Raise(2);
  EXPECT_EQ(one->Heard, std::vector{1});
  EXPECT_EQ(last->Heard, (std::vector{1, 2}));
  EXPECT_EQ(fromClosure, 1);
}

TEST(Events, ACallbackMayReplaceItselfWhileItRuns) {
  std::string used;
  // The closure clears the Action that holds it and then reads its own captured text. That works
  // only if the callable outlives the call. A hundred characters exceed the usual inline buffer of
  // a string, so the text has memory of its own that would be freed too early.
  Action done = [&, text = std::string(100, 'x')] {
    done = nullptr;
    used = text;
  };
  done();
  EXPECT_EQ(used.size(), 100u);
  EXPECT_FALSE(done);
}

TEST(Console, ATerminalShowsNoColorTags) {
  testing::internal::CaptureStderr();
  // The complete tags vanish, while a lone less-than sign and a tag that is cut off at the end of
  // the line are printed as they stand.
  Console::Warning("<color=#DC143C>Rpc:</color> 1 < 2 <color=");
  EXPECT_EQ(testing::internal::GetCapturedStderr(), "warning: Rpc: 1 < 2 <color=\n");
}

TEST(References, ReadAsNoneOnceTheirObjectIsGone) {
  auto object = std::make_shared<Listener>();
  Ref<IListener> reference = object.get();
  EXPECT_EQ(reference, object.get());
  // The shared pointer still holds the object here, so the reference reads as none because of the
  // mark and not because memory was freed.
  object->MarkDestroyed();
  EXPECT_FALSE(reference);
  // The temporary shared pointer is the sole owner and ends with this statement, which shows that
  // a Ref does not keep its object alive.
  Ref<Listener> freed = std::make_shared<Listener>();
  EXPECT_FALSE(freed);
  struct Plain : IListener {
    void Hear(int) override {}
  } plain;
  EXPECT_THROW(Ref<IListener>{&plain}, std::invalid_argument) << "nothing tells when it is gone";
}

TEST(OrderedMaps, KeepTheOrderOfTheirKeys) {
  OrderedMap<std::string, int> map;
  // Inserts "50" down to "1". A map sorted by key would begin with "1"; this one begins with "49"
  // once "50" is erased, and overwriting the value of "49" does not move it. Looking up "1", the
  // last entry, shows that erasing the first one leaves later keys findable.
  for (int i = 50; i > 0; --i) map[std::to_string(i)] = i;
  map.Set("49", -1);
  map.erase("50");
  EXPECT_EQ(map.begin()->first, "49");
  EXPECT_EQ(map.begin()->second, -1);
  EXPECT_EQ(map.at("1"), 1);
  EXPECT_EQ(map.size(), 49u);
  EXPECT_FALSE(map.contains("50"));
}

TEST(Texts, AreFormattedAndSurviveBrokenPlaceholders) {
  EXPECT_EQ(Format("{0:00}:{1:00} {2}", 5, 7, "left"), "05:07 left");
  // 10.125 has an exact binary form, so this is a true tie: it becomes 10.13, away from zero,
  // where rounding to even would give 10.12.
  EXPECT_EQ(Format("{0:N0} {0:N2} {1:0.##} {1:0.00}", 1234567, 10.125), "1,234,567 1,234,567.00 10.13 10.13");
  // Doubled braces stand for one literal brace. A positive width pads on the left and a negative
  // one on the right, so 7 takes four columns either way.
  EXPECT_EQ(Format("{{0}} {0,4}|{0,-4}|{1:0.0}K", 7, 0.05), "{0}    7|7   |0.1K");
  bool flawless = true;
  const FormatValue values[] = {1};
  // With one value given, {1} has nothing to show, {x} has no index and the last brace opens
  // nothing. All three stay in the text, and the flag turns false instead of an exception being
  // thrown.
  EXPECT_EQ(FormatList("{0} {1} {x} }", values, &flawless), "1 {1} {x} }");
  EXPECT_FALSE(flawless);
  // Three results joined: "0.1", "1e+21" and "True". The float is written in its own shortest
  // form, not with the digits it would gain as a double.
  EXPECT_EQ(ToText(0.1f) + ToText(1e21) + ToText(true), "0.11e+21True");
}

TEST(Texts, CountUtf16Units) {
  EXPECT_EQ(Length16("año"), 3u);
  // This character lies above U+FFFF, so UTF-16 needs a surrogate pair for it.
  EXPECT_EQ(Length16("𝄞"), 2u);
  EXPECT_EQ(ToUtf8(ToUtf16("año 𝄞")), "año 𝄞");
  // The byte C3 announces a second byte, but a parenthesis cannot be one. Only the broken byte is
  // replaced; the parenthesis is kept.
  EXPECT_EQ(ToUtf16("a\xC3("), u"a\uFFFD(");
  // Half of a surrogate pair has no UTF-8 form and becomes the replacement character.
  EXPECT_EQ(ToUtf8(std::u16string(1, 0xD834)), "\uFFFD");
  // The replacement character is itself valid UTF-8, so its presence must not be taken as a sign
  // of broken input.
  EXPECT_TRUE(IsUtf8("año 𝄞, plain letters \uFFFD"));
  EXPECT_FALSE(IsUtf8("plain letters, then \xC3("));
  EXPECT_EQ(ToUpper("año ÿ šœ"), "AÑO Ÿ ŠŒ");
  EXPECT_EQ(ToLower("ÑÇ ŽΩЖ"), "ñç žωж");
}

// ---------------------------------------------------------------- descriptions

enum class Mood { Calm, Merry = 4, Wild };
// An enumeration cannot have member functions, so its description is a free function beside it.
// Wild follows Merry = 4 and is therefore 5, while 1 to 3 have no name.
void Describe(EnumBuilder<Mood>& values) {
  using enum Mood;
  values.Values<Calm, Merry>().Value<Wild>("very");
}

struct Price {
  static void Describe(TypeBuilder<Price>& type) { type.Field("coins", &Price::Coins).Field("sale", &Price::Sale); }
  int Coins = 0;
  std::optional<float> Sale;
};

struct Extra : Object {
  static void Describe(TypeBuilder<Extra>& type) { type.Field("note", &Extra::Note); }
  std::string Note;
};
struct LoudExtra : Extra {
  static void Describe(TypeBuilder<LoudExtra>& type) { type.Base<Extra>().Field("volume", &LoudExtra::Volume); }
  int Volume = 0;
};

// Holds one field of each form that records deal with. The shared pointer owns its object, so its
// content is written and copied; the Ref merely points to another Item.
struct Item : Object {
  static void Describe(TypeBuilder<Item>& type) {
    type.Field("mood", &Item::Feels)
        .Field("prices", &Item::Prices)
        .Field("byLevel", &Item::ByLevel)
        .Field("extra", &Item::Owned)
        .Field("next", &Item::Next);
  }
  Mood Feels = Mood::Calm;
  std::vector<Price> Prices;
  OrderedMap<Mood, std::string> ByLevel;
  std::shared_ptr<Extra> Owned;
  Ref<Item> Next;
};

TEST(Records, AreReadInShortFormsAndWrittenInOne) {
  // Item's description mentions Extra alone, so this call makes the derived class known before the
  // JSON names it.
  Type::Of<LoudExtra>();
  auto item = std::make_shared<Item>();
  // Short forms are accepted side by side: an enumerator by name, a Price as a list of its fields
  // in order, map keys as names or numbers, comments and trailing commas. 3.0 and 7e0 are whole
  // numbers and fit an int.
  RecordReader().Read(Type::Of<Item>(), item.get(), Json::Parse(R"({
      "mood": "Merry", "prices": [{"coins": 3.0, "sale": 0.1}, [7e0]],  // a comment
      "byLevel": {"Wild": "x", "0": "y"},
      "extra": {"class": "LoudExtra", "note": "a\"b", "volume": 2}, })"));
  EXPECT_EQ(item->Prices[1].Coins, 7);
  EXPECT_EQ(item->ByLevel.at(Mood::Calm), "y");
  // Whatever form was read, one form is written: enumerators as numbers, the map as two parallel
  // lists, an unset optional as null, and the fields of a class ahead of those of its base.
  const std::string written = RecordWriter().Write(Type::Of<Item>(), item.get()).Write();
  EXPECT_EQ(
      written,
      R"({"mood":4,"prices":[{"coins":3,"sale":0.1},{"coins":7,"sale":null}],"byLevel":{"keyData":[5,0],"valueData":["x","y"]},)"
      R"("extra":{"class":"Engine.LoudExtra","volume":2,"note":"a\"b"},"next":null})");

  auto again = std::make_shared<Item>();
  ReadRecord(*again, written);
  EXPECT_EQ(RecordWriter().Write(Type::Of<Item>(), again.get()).Write(), written);
}

struct Place {
  // Short lets a bare value stand for the whole object, so "sea" alone fills Path.
  static void Describe(TypeBuilder<Place>& type) { type.Field("path", &Place::Path).Short("path"); }
  std::string Path;
};

TEST(Records, TakeTheFormsThatTheirUserWants) {
  Place place;
  RecordReader().Read(Type::Of<Place>(), &place, Json(std::string("sea")));
  EXPECT_EQ(place.Path, "sea");

  RecordReader reader;
  reader.AllowUnknown = true;
  // The hook is asked for each value with its type; false leaves the value to the ordinary
  // reading. Here the number 5 becomes the text "5" instead of an error, and AllowUnknown lets
  // "new" pass.
  reader.Convert = [](const Type& type, void* slot, const Json& json) {
    if (type.Id != typeid(std::string)) return false;
    *static_cast<std::string*>(slot) = json.Write();
    return true;
  };
  reader.Read(Type::Of<Place>(), &place, Json::Parse(R"({"path": 5, "new": 1})"));
  EXPECT_EQ(place.Path, "5");
  RecordWriter writer;
  writer.Convert = [](const Type& type, const void*) {
    return type.Id == typeid(std::string) ? std::optional<Json>(true) : std::nullopt;
  };
  EXPECT_EQ(writer.Write(Type::Of<Place>(), &place).Write(), R"({"path":true})");
}

TEST(Records, AreReadOnBehindAMistake) {
  OrderedMap<Mood, int> moods;
  std::string problems;
  RecordReader reader;
  // With a Report set, mistakes are handed over and reading continues. Calm keeps its entry with
  // the default 0 because only its value was wrong; "Lost" names no key and gets no entry.
  reader.Report = [&](const RecordError& error) { problems += std::string(error.what()) + "; "; };
  reader.Read(Type::Of<OrderedMap<Mood, int>>(), &moods, Json::Parse(R"({"Calm": "x", "Lost": 2, "Wild": 3})"));
  EXPECT_EQ(moods, (OrderedMap<Mood, int>{{Mood::Calm, 0}, {Mood::Wild, 3}}));
  EXPECT_EQ(problems, "Calm: expected a number, found \"x\"; expected one of Calm, Merry, Wild, found \"Lost\"; ");
}

TEST(Records, LeaveOutEntriesWhoseKeyIsGone) {
  OrderedMap<Mood, int> moods;
  // The value 2 is dropped together with its key, so 3 still belongs to Wild. Dropping the key
  // alone would shift the pairs.
  ReadRecord(moods, R"({"keyData": [0, "Lost", "Wild"], "valueData": [1, 2, 3]})");
  EXPECT_EQ(moods, (OrderedMap<Mood, int>{{Mood::Calm, 1}, {Mood::Wild, 3}}));
}

TEST(Records, KnowAMapByItsTwoListsWhateverStandsBesideThem) {
  // Key 4 is Merry, but there are two values for three keys, so it gets no entry.
  const Json stored =
      Json::Parse(R"({"version": 2, "keyData": [0, "Wild", 4], "valueData": [1, 3], "keys": ["Merry"]})");
  OrderedMap<Mood, int> moods;
  RecordReader reader;
  std::string problems;
  reader.Report = [&](const RecordError& error) { problems += std::string(error.what()) + "; "; };
  // The first pass is strict and names both stray members; the second is not and stays silent.
  // Both read into the same map, which shows that reading again does not pile up entries.
  for (const char* expected : {R"(a stored map has no "version"; a stored map has no "keys"; )", ""}) {
    reader.Read(Type::Of<OrderedMap<Mood, int>>(), &moods, stored);
    EXPECT_EQ(moods, (OrderedMap<Mood, int>{{Mood::Calm, 1}, {Mood::Wild, 3}}));
    EXPECT_EQ(std::exchange(problems, ""), expected);
    reader.Strict = false;
  }
}

TEST(Records, SayWhatIsWrongAndWhere) {
  // Each row gives a text, the exact message and the line of the mistake. 2.5 is refused for being
  // no whole number and 1e19 for exceeding the range of an int.
  const struct {
    const char* Json;
    const char* Problem;
    int Line;
  } cases[] = {
      {"{\n\"mood\": \"Sad\"}", "mood: expected one of Calm, Merry, Wild, found \"Sad\"", 2},
      {"{\"mood\": 7}", "mood: expected one of Calm, Merry, Wild, found 7", 1},
      {"{\"prices\": [\n{\"coins\": \"3\"}]}", "prices: coins: expected a number, found \"3\"", 2},
      {"{\"prices\": [[2.5]]}", "prices: expected a number, found 2.5", 1},
      {"{\"prices\": [[1e19]]}", "prices: expected a number, found 1e+19", 1},
      {"{\"prices\": {}}", "prices: expected a list, found an object", 1},
      {"{\n\n\"Mood\": 1}", "Item has no \"Mood\"", 3},
      {"{\"extra\": {\"class\": \"Nothing\"}}",
       "extra: unknown class \"Nothing\": list it in its folder's types.cpp, or move it out of extras/", 1},
      {"{\"extra\": {\"class\": \"Item\"}}", "extra: expected a Extra, found Item", 1},
  };
  for (const auto& one : cases) {
    Item item;
    try {
      RecordReader().Read(Type::Of<Item>(), &item, Json::Parse(one.Json));
      ADD_FAILURE() << one.Json;
    } catch (const RecordError& error) {
      EXPECT_STREQ(error.what(), one.Problem);
      EXPECT_EQ(error.Line, one.Line);
    }
    EXPECT_NO_THROW(ReadRecord(item, one.Json));  // a saved file leaves out what does not fit
  }
  EXPECT_THROW(Json::Parse("{\"a\": 1"), JsonError);
  EXPECT_THROW(Json::Parse("[1] 2"), JsonError);
  EXPECT_THROW(Json::Parse("[01]"), JsonError);
  // Nesting this deep has to end in a JsonError rather than exhaust the stack.
  EXPECT_THROW(Json::Parse(std::string(100000, '[')), JsonError);
}

TEST(Copies, LeadIntoTheCopyAndShareWhatIsOutside) {
  Type::Of<Item>();
  Type::Of<LoudExtra>();
  auto first = std::make_shared<Item>(), second = std::make_shared<Item>(), outside = std::make_shared<Item>();
  first->Next = second;
  second->Next = outside;
  first->Owned = std::make_shared<LoudExtra>();
  first->Prices.resize(2);
  Copier copier;
  auto firstCopy = std::make_shared<Item>(), secondCopy = std::make_shared<Item>();
  // Both pairs are registered before any field is copied. Otherwise Next of the first item would
  // be met while the copy of the second is still unknown. The outside item has no pair, so the
  // reference to it stays as it is.
  copier.Pair(*first, firstCopy);
  copier.Pair(*second, secondCopy);
  copier.CopyFields(*first, *firstCopy);
  copier.CopyFields(*second, *secondCopy);
  EXPECT_EQ(firstCopy->Next, secondCopy.get());
  EXPECT_EQ(secondCopy->Next, outside.get());
  EXPECT_NE(firstCopy->Owned, first->Owned);
  // The field is declared as Extra, yet the copy has the class of the actual object.
  EXPECT_TRUE(std::dynamic_pointer_cast<LoudExtra>(firstCopy->Owned));
  EXPECT_EQ(firstCopy->Prices.size(), 2u);
}

struct Bag : Object {
  // Best is described ahead of Items, so the references are met before the objects they lead to
  // have been copied. They must still end up in the copy.
  static void Describe(TypeBuilder<Bag>& type) { type.Field("best", &Bag::Best).Field("items", &Bag::Items); }
  std::vector<Ref<Extra>> Best;
  std::vector<std::shared_ptr<Extra>> Items;
};

TEST(Copies, KnowWhatTheyOwnBehindThoseWhoReferToIt) {
  auto bag = std::make_shared<Bag>();
  const auto outside = std::make_shared<Extra>();
  bag->Items = {std::make_shared<Extra>(), std::make_shared<Extra>()};
  bag->Best = {bag->Items[1], outside};
  const auto copy = Copy(*bag);
  EXPECT_NE(copy->Items[1], bag->Items[1]);
  EXPECT_EQ(copy->Best[0], copy->Items[1].get());
  EXPECT_EQ(copy->Best[1], outside.get());
}

TEST(Types, KnowNamesBasesAndEnumerations) {
  const Type& loud = Type::Of<LoudExtra>();
  EXPECT_EQ(loud.ShortName(), "LoudExtra");
  EXPECT_EQ(Type::Find("Engine.LoudExtra"), &loud);
  EXPECT_TRUE(loud.Is(Type::Of<Extra>()));
  EXPECT_FALSE(Type::Of<Extra>().Is(loud));
  EXPECT_EQ(Type::Of<Mood>().Enumerators[2].Name, "Wild");
  EXPECT_EQ(Type::Of<Mood>().Enumerators[2].Description, "very");
  // Value 3 lies between the named ones, so its number is written instead.
  EXPECT_EQ(ToText(Mood::Merry) + ToText(Mood(3)), "Merry3");
}

template <int>
struct Radio : Object {
  static void Describe(TypeBuilder<Radio>& type) { type.Required(&Radio::Station); }
  Extra* Station = nullptr;
};
// Describes itself without naming its base, whose required Station would go unnoticed. The number
// makes separate types, so that each test order starts with types not yet described.
template <int Kind>
struct CarRadio : Radio<Kind> {
  static void Describe(TypeBuilder<CarRadio>&) {}
};

TEST(Types, RefuseADescriptionThatLeavesOutABaseWithServices) {
  // With the base described first, the derived class is refused. In the other order its
  // description passes, and the omission surfaces once the base is described.
  Type::Of<Radio<1>>();
  EXPECT_THROW(Type::Of<CarRadio<1>>(), std::logic_error);
  Type::Of<CarRadio<2>>();
  EXPECT_THROW(Type::Of<Radio<2>>(), std::logic_error);
}

}  // namespace
}  // namespace Engine
