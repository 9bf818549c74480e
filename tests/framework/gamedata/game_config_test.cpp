/*
 * Checks how a game configuration takes in records: which objects they update, replace or create,
 * what they leave alone, and how loosely their JSON may be written. The fixture loads a template
 * from JSON and works on a copy, whose objects are registered by identifier. Records then go
 * through LoadFromJson, which fills or replaces objects and resolves the identifiers in lists;
 * later tests call Overwrite on a single object instead. Failures show up either as exceptions or
 * as problems that TakeProblems hands over.
 */
#include "engine/object/copy.h"
#include "engine/object/record.h"
#include "engine/scene/scene_object.h"
#include "tests/framework/gamedata/test_game.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

struct GameConfigTest : Testing::EngineTest {
  GameConfigTest() {
    RegisterTestGame();
    Content("game.json", kTestGameConfig);
    Template = Engine::Resources::Get().Load<TestGameConfig>("game");
    // Tests change the copy, so the template can still serve for comparison and as a source of
    // untouched objects.
    Config = Engine::Copy(*Template);
    Config->InstantiateAndRegisterAllConfigs();
  }
  static SerializedConfig Record(const std::string& identifier, int date, const std::string& data,
                                 const std::string& type = "Veltrane.OfferConfig") {
    SerializedConfig record;
    // The name gets the tail ", Game, Version=1.0", and the class has to be found in spite of it.
    Engine::ReadRecord(record, R"({"_fullyQualifiedTypeName": ")" + type + ", Game, Version=1.0\"}");
    record.Identifier = identifier;
    record.DateModified = std::to_string(date);
    record.Data = data;
    return record;
  }
  void Load(std::vector<SerializedConfig> records, bool force = false) { Config->LoadFromJson(records, force); }

  std::shared_ptr<TestGameConfig> Template, Config;
};

TEST_F(GameConfigTest, EveryObjectIsKnownByItsIdentifierAndCopiedFromTheTemplate) {
  std::string known;
  for (const auto& [identifier, config] : Config->AllConfigs()) known += identifier + " ";
  EXPECT_EQ(known, "shop best a b ");
  EXPECT_NE(Config->Shop, Template->Shop);
  EXPECT_NE(Config->Shop->Best, Template->Shop->Best);
  EXPECT_NE(Config->Shop->Offers.Configs()[0], Template->Shop->Offers.Configs()[0]);
  // The first offer was "a"; now two objects are called "b", which registering reports instead of
  // throwing.
  Config->Shop->Offers.Configs()[0]->SetIdentifier("b");
  Config->RegisterAllConfigs();
  EXPECT_EQ(TakeProblems().size(), 1u) << "two objects of one name";
}

TEST_F(GameConfigTest, NewerObjectsComeInAndListsAreFilledAgain) {
  const auto shop = Config->Shop;
  // c is unknown so far and is created even with date 1, while a and shop come in with 101. The
  // list then follows the order of the identifiers, so c with 31 stands before a with 11, and b
  // drops out.
  Load({Record("a", 101, R"({"price":11})"), Record("b", 100, R"({"price":21})"),
        Record("c", 1, R"({"_identifier":"c","price":31})"),
        Record("shop", 101, R"({"offers":{"_elementsIdentifiers":["c","a"]}})", "Veltrane.TestShopConfig")});
  EXPECT_EQ(Config->Shop, shop);
  EXPECT_EQ(shop->Title, "Shop") << "what the data leaves out stays";
  ASSERT_EQ(shop->Offers.Count(), 2);
  EXPECT_EQ(shop->Offers.Configs()[0]->Price, 31);
  EXPECT_EQ(shop->Offers.Configs()[1]->Price, 11);
  // The last argument forces a record in whatever its date, here 1.
  Load({Record("best", 1, R"({"price":2})")}, true);
  EXPECT_EQ(shop->Best->Price, 2);
  EXPECT_THROW(
      Load({Record("shop", 102, R"({"offers":{"_elementsIdentifiers":["gone"]}})", "Veltrane.TestShopConfig")}),
      std::runtime_error);
}

TEST_F(GameConfigTest, AListThatNamesNoElementsKeepsThemAll) {
  Config->Shop = Engine::Copy(*Template->Shop);
  // An empty list of identifiers counts as none given, so both offers stay, and the one named a
  // still takes its new price.
  Engine::ReadRecord(*Config->Shop, R"({"offers":{"_elementsIdentifiers":[]}})");
  Config->InstantiateAndRegisterAllConfigs();
  Load({Record("a", 101, R"({"price":11})")});
  ASSERT_EQ(Config->Shop->Offers.Count(), 2);
  EXPECT_EQ(Config->Shop->Offers.Configs()[0]->Price, 11);
}

TEST_F(GameConfigTest, AFieldRefersToWhateverReplacedItsObject) {
  const Engine::Ref<TestShopConfig> old = Config->Shop;
  // The record names another class than the shop has, so it is not filled in place: a new object
  // takes over the field and the entry in AllConfigs, and the Ref to the former one compares equal
  // to null.
  Load({Record(
      "shop", 101,
      R"({"_identifier":"shop","title":"Market","offers":{"_identifier":"offers","_elementsIdentifiers":["b"]}})",
      "Veltrane.MarketConfig")});
  EXPECT_EQ(old, nullptr);
  EXPECT_EQ(Config->Shop->Title, "Market");
  EXPECT_EQ(Config->AllConfigs().at("shop"), Config->Shop);
  ASSERT_EQ(Config->Shop->Offers.Count(), 1);
  EXPECT_EQ(Config->Shop->Offers.Configs()[0]->Price, 20);

  // An offer does not fit the field, so the Market stays and one problem is reported.
  Load({Record("shop", 102, R"({"_identifier":"shop"})", "Veltrane.OfferConfig")});  // no shop at all
  EXPECT_EQ(Config->Shop->Title, "Market");
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(GameConfigTest, OnlyConfigurationIsMadeFromNamesThatComeFromOutside) {
  // Load throws for these names while CreateConfig returns null; together they leave one problem
  // for a name.
  for (const char* type : {"Veltrane.TestGameModel", "Engine.SceneObject", "Veltrane.BaseConfig", "Unknown", ""}) {
    EXPECT_THROW(Load({Record("new", 1, "{}", type)}), std::runtime_error) << type;
    EXPECT_EQ(Record("new", 1, "{}", type).CreateConfig(false), nullptr);
    EXPECT_EQ(TakeProblems().size(), 1u);
  }
}

TEST_F(GameConfigTest, ObjectsTravelWithoutTheirReferences) {
  Config->Shop->Picture = std::make_shared<Engine::TextAsset>();
  const std::vector<SerializedConfig> records = Config->ToJson(false);
  ASSERT_EQ(records.size(), 4u);
  // Data has no entry for best or picture: such references mean something only inside the program
  // that holds them. The list, which is written as identifiers, does travel.
  EXPECT_EQ(
      records[0].Data,
      R"({"title":"Shop","offers":{"_identifier":"offers","_elementsIdentifiers":["a","b"]},"_dateModified":100,"_identifier":"shop","_uuid":""})");
  EXPECT_EQ(records[0].HumanReadableDateModified, "01-01-01 00:00:00");
  EXPECT_EQ(records[0].ToString(), "Id: shop - Type: Veltrane.TestShopConfig - LastModified: 01-01-01 00:00:00");

  const auto picture = Config->Shop->Picture;
  Load(records, true);
  EXPECT_EQ(Config->Shop->Picture, picture);
  EXPECT_EQ(Config->Shop->Offers.Count(), 2);
  // Both ways of writing a reference, by instanceID and by m_FileID, leave the field as it was,
  // yet the title of the same record is taken.
  Load({Record("shop", 101, R"({"picture":{"instanceID": -5},"best":{"m_FileID":1,"m_PathID":2},"title":"x"})",
               "Veltrane.TestShopConfig")});
  EXPECT_EQ(Config->Shop->Picture, picture);
  EXPECT_EQ(Config->Shop->Best->Price, 1);
  EXPECT_EQ(Config->Shop->Title, "x");

  EXPECT_EQ(Record("a", 0, "").DateModifiedLong(), 0);
  SerializedConfig undated = Record("a", 0, "");
  // A date that is no number counts as 0 and is reported, whereas a plain 0 is not.
  undated.DateModified = "soon";
  EXPECT_EQ(undated.DateModifiedLong(), 0);
  EXPECT_EQ(TakeProblems().size(), 1u);
}

struct Sticker {
  static void Describe(Engine::TypeBuilder<Sticker>& type) {
    type.Field("count", &Sticker::Count).Field("id", &Sticker::Id).Field("picture", &Sticker::Picture);
  }
  int Count = 0;
  std::string Id;
  std::shared_ptr<Engine::TextAsset> Picture;
};
struct AlbumPage {
  static void Describe(Engine::TypeBuilder<AlbumPage>& type) {
    type.Field("title", &AlbumPage::Title).Field("stickers", &AlbumPage::Stickers);
  }
  std::string Title;
  std::vector<Sticker> Stickers;
};
struct AlbumConfig final : BaseConfig {
  static void Describe(Engine::TypeBuilder<AlbumConfig>& type) {
    type.Base<BaseConfig>()
        .Field("pages", &AlbumConfig::Pages)
        .Field("covers", &AlbumConfig::Covers)
        .Field("effect", &AlbumConfig::Effect);
  }
  std::vector<AlbumPage> Pages;
  Engine::OrderedMap<std::string, std::shared_ptr<Engine::TextAsset>> Covers;
  std::shared_ptr<Engine::SceneObject> Effect;
};

TEST_F(GameConfigTest, ARecordLeavesPicturesAndTemplatesWhereTheyAre) {
  Engine::Type::Of<AlbumConfig>();
  const auto picture = std::make_shared<Engine::TextAsset>();
  const auto effect = Engine::SceneObject::NewTemplate("effect");
  AlbumConfig album;
  album.Pages = {{"Trip", {{1, "sun", picture}, {2, "", nullptr}, {3, "", picture}}}, {"Home", {{5, "cat", picture}}}};
  album.Covers.Set("red", picture);
  SerializedConfig record("album", album, false);  // made where there is no template
  album.Effect = effect;
  record.DateModified = "200";
  record.Overwrite(album);
  EXPECT_EQ(album.Covers.at("red"), picture);
  EXPECT_EQ(album.Effect, effect);

  // Elements are matched with the former ones by id to get their pictures back. cat is found
  // although it was on another page, new has none, and the two with an empty id are paired in
  // order: the first with the one without a picture, the second with the one that has it.
  record.Data = R"({"pages":[{"title":"Journey","stickers":[{"id":"cat"},{"id":"new"},{"id":"","count":4},{"id":""},)"
                R"({"id":"sun"}]}]})";
  record.Overwrite(album);
  std::string stickers;
  for (const Sticker& sticker : album.Pages.at(0).Stickers)
    stickers += Engine::Format("{0}{1}{2} ", sticker.Id, sticker.Count, sticker.Picture ? "*" : "");
  EXPECT_EQ(stickers, "cat0* new0 4 0* sun0* ") << "what an element leaves out has its default";

  // Both pages have a cat, and only that of Home has a picture; a search that ignored the page
  // would find the one in Trip first and lose the picture.
  album.Pages = {{"Trip", {{1, "cat", nullptr}}}, {"Home", {{5, "cat", picture}}}};
  record.Data =
      R"({"pages":[{"title":"Trip","stickers":[]},{"title":"Home","stickers":[{"id":"cat"}]}],"effect":null})";
  record.Overwrite(album);
  EXPECT_EQ(album.Pages.at(1).Stickers.at(0).Picture, picture) << "not that of the other cat";
  EXPECT_EQ(album.Effect, effect) << "earlier versions wrote null for a template";
  // The data holds neither date nor identifier; both come from the record itself.
  EXPECT_EQ(album.DateModified(), 200) << "or it would be older than the record at the next start";
  EXPECT_EQ(album.Identifier(), "album");
}

struct Cost {
  virtual ~Cost() = default;
};
struct CoinCost final : Engine::Object, Cost {
  static void Describe(Engine::TypeBuilder<CoinCost>& type) {
    type.Field("amount", &CoinCost::Amount).Field("coin", &CoinCost::Coin);
  }
  int Amount = 0;
  std::string Coin;
};
enum class Badge { None, Sale };
void Describe(Engine::EnumBuilder<Badge>& values) {
  values.Values<Badge::None, Badge::Sale>();
}
struct Ware {
  static void Describe(Engine::TypeBuilder<Ware>& type) {
    type.Field("id", &Ware::Id).Field("cost", &Ware::Price).Field("badge", &Ware::Shown).Field("old", &Ware::OldPrice);
  }
  std::string Id;
  std::shared_ptr<Cost> Price;
  Badge Shown = Badge::None;
  std::optional<int> OldPrice;
};
struct KioskConfig final : BaseConfig {
  static void Describe(Engine::TypeBuilder<KioskConfig>& type) {
    type.Base<BaseConfig>()
        .Field("open", &KioskConfig::IsOpen)
        .Field("days", &KioskConfig::Days)
        .Field("seats", &KioskConfig::Seats)
        .Field("wares", &KioskConfig::Wares);
  }
  bool IsOpen = false;
  std::vector<int> Days;
  std::optional<int> Seats;
  std::vector<Ware> Wares;
};

TEST_F(GameConfigTest, WhatAServerWritesInItsOwnWayIsReadAndAnythingElseNamed) {
  Engine::Type::Of<KioskConfig>();
  Engine::Type::Of<CoinCost>();
  // Shows open, days, seats and then id:cost,badge,old price, thus closed, days 1 and 2, 4 seats,
  // and tea for 5 gold with the badge Sale and the old price 9.
  const std::string same = "0 1 2 4 tea:5 gold,1,9 ";
  // Null or an instanceID leaves a list as it is, but null empties an optional and is skipped as
  // an element. An element given anew starts from defaults, so badge and old price fall to 0 and
  // -, while its cost is carried over by id: with amount "6" the coin is still gold. Numbers,
  // flags and whole lists may come as text; a value that does not fit is an error that names the
  // path to it.
  const std::pair<const char*, std::string> cases[] = {
      {R"({"new": 1, "wares": null, "days": {"instanceID": 3}})", same},
      {R"({"open": "TRUE", "days": "[3, \"4\"]", "seats": "7"})", "1 3 4 7 tea:5 gold,1,9 "},
      {R"({"open": 1, "days": [null, 3, {"instanceID": 3}], "seats": null})", "1 3 - tea:5 gold,1,9 "},
      {R"({"open": 2})", "kiosk: open: expected true or false, found 2"},
      {R"({"days": ["much"]})", "kiosk: days: expected a number, found \"much\""},
      {R"({"seats": ""})", "kiosk: seats: expected a number, found \"\""},
      {R"({"wares": [{"id": "tea"}, null, {"instanceID": 3}]})", "0 1 2 4 tea:5 gold,0,- "},
      {R"({"wares": ["{\"id\": \"tea\", \"cost\": null, \"badge\": \"1\"}"]})", "0 1 2 4 tea:5 gold,1,- "},
      {R"({"wares": [{"id": "tea", "cost": {"class": "CoinCost", "amount": "6"}}]})", "0 1 2 4 tea:6 gold,0,- "},
      {R"({"wares": [{"id": "tea", "cost": {"class": "GemCost"}}]})", "kiosk: wares: cost: unknown class \"GemCost\""},
      {R"({"wares": [{"id": "tea", "badge": 7}]})", "kiosk: wares: badge: expected one of None, Sale, found 7"},
  };
  for (const auto& [data, expected] : cases) {
    // Built anew for each case, since Overwrite changes it in place.
    KioskConfig kiosk;
    const auto cost = std::make_shared<CoinCost>();
    std::tie(cost->Amount, cost->Coin) = std::tuple(5, "gold");
    std::tie(kiosk.Days, kiosk.Seats) = std::tuple(std::vector{1, 2}, 4);
    kiosk.Wares = {{"tea", cost, Badge::Sale, 9}};
    std::string found;
    try {
      Record("kiosk", 200, data).Overwrite(kiosk);
      const auto shown = [](const std::optional<int>& value) { return value ? std::to_string(*value) : "-"; };
      found = std::to_string(kiosk.IsOpen) + " ";
      for (const int day : kiosk.Days) found += std::to_string(day) + " ";
      found += shown(kiosk.Seats) + " ";
      for (const Ware& ware : kiosk.Wares) {
        const auto* price = dynamic_cast<const CoinCost*>(ware.Price.get());
        found += Engine::Format("{0}:{1},{2},{3} ", ware.Id,
                                price ? Engine::Format("{0} {1}", price->Amount, price->Coin) : "free",
                                static_cast<int>(ware.Shown), shown(ware.OldPrice));
      }
    } catch (const std::exception& error) {
      found = error.what();
    }
    EXPECT_EQ(found, expected) << data;
  }
}

TEST_F(GameConfigTest, AssetsAreNamedByTheirPaths) {
  Content("words.txt", "sun");
  TextFileReference words;
  Engine::ReadRecord(words, R"("words")");
  EXPECT_EQ(words.Get()->Text, "sun");
  EXPECT_EQ(Engine::WriteRecord(words), R"({"Path":"words"})");
  EXPECT_EQ(TextFileReference("none").Get(), nullptr);
  EXPECT_TRUE(TextFileReference().IsEmpty());
  // Keeps the object it found, even over a Refresh, and gets another one once that object is
  // destroyed.
  const CachedEnjinObjectReference<Engine::TextAsset> cached("words");
  const auto first = cached.Get();
  Engine::Resources::Get().Refresh();
  EXPECT_EQ(cached.Get(), first);
  first->MarkDestroyed();
  EXPECT_NE(cached.Get(), first);

  std::string path;
  // The last Resources folder counts, and the extension goes.
  EXPECT_TRUE(EnjinObjectReferenceUtils::TryStripResourcesPath("a/Resources/b/Resources/c/d.png", path));
  EXPECT_EQ(path, "c/d");
  EXPECT_FALSE(EnjinObjectReferenceUtils::TryStripResourcesPath("a/b.png", path));
}

TEST_F(GameConfigTest, AClassThatWasNeverListedIsRefused) {
  // Nothing asks for its Type before, unlike AlbumConfig and KioskConfig above, so no record can
  // be made from it.
  struct Unlisted : BaseConfig {};
  EXPECT_THROW(SerializedConfig("id", Unlisted(), false), std::logic_error);
}

}  // namespace
}  // namespace Veltrane
