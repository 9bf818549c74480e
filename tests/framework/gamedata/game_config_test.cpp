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
    Config = Engine::Copy(*Template);
    Config->InstantiateAndRegisterAllConfigs();
  }
  static SerializedConfig Record(const std::string& identifier, int date, const std::string& data,
                                 const std::string& type = "Veltrane.OfferConfig") {
    SerializedConfig record;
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
  Config->Shop->Offers.Configs()[0]->SetIdentifier("b");
  Config->RegisterAllConfigs();
  EXPECT_EQ(TakeProblems().size(), 1u) << "two objects of one name";
}

TEST_F(GameConfigTest, NewerObjectsComeInAndListsAreFilledAgain) {
  const auto shop = Config->Shop;
  Load({Record("a", 101, R"({"price":11})"), Record("b", 100, R"({"price":21})"),
        Record("c", 1, R"({"_identifier":"c","price":31})"),
        Record("shop", 101, R"({"offers":{"_elementsIdentifiers":["c","a"]}})", "Veltrane.TestShopConfig")});
  EXPECT_EQ(Config->Shop, shop);
  EXPECT_EQ(shop->Title, "Shop") << "what the data leaves out stays";
  ASSERT_EQ(shop->Offers.Count(), 2);
  EXPECT_EQ(shop->Offers.Configs()[0]->Price, 31);
  EXPECT_EQ(shop->Offers.Configs()[1]->Price, 11);
  Load({Record("best", 1, R"({"price":2})")}, true);
  EXPECT_EQ(shop->Best->Price, 2);
  EXPECT_THROW(
      Load({Record("shop", 102, R"({"offers":{"_elementsIdentifiers":["gone"]}})", "Veltrane.TestShopConfig")}),
      std::runtime_error);
}

TEST_F(GameConfigTest, AFieldRefersToWhateverReplacedItsObject) {
  const Engine::Ref<TestShopConfig> old = Config->Shop;
  Load({Record(
      "shop", 101,
      R"({"_identifier":"shop","title":"Market","offers":{"_identifier":"offers","_elementsIdentifiers":["b"]}})",
      "Veltrane.MarketConfig")});
  EXPECT_EQ(old, nullptr);
  EXPECT_EQ(Config->Shop->Title, "Market");
  EXPECT_EQ(Config->AllConfigs().at("shop"), Config->Shop);
  ASSERT_EQ(Config->Shop->Offers.Count(), 1);
  EXPECT_EQ(Config->Shop->Offers.Configs()[0]->Price, 20);

  Load({Record("shop", 102, R"({"_identifier":"shop"})", "Veltrane.OfferConfig")});  // no shop at all
  EXPECT_EQ(Config->Shop->Title, "Market");
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(GameConfigTest, OnlyConfigurationIsMadeFromNamesThatComeFromOutside) {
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
  EXPECT_EQ(
      records[0].Data,
      R"({"title":"Shop","offers":{"_identifier":"offers","_elementsIdentifiers":["a","b"]},"_dateModified":100,"_identifier":"shop","_uuid":""})");
  EXPECT_EQ(records[0].HumanReadableDateModified, "01-01-01 00:00:00");
  EXPECT_EQ(records[0].ToString(), "Id: shop - Type: Veltrane.TestShopConfig - LastModified: 01-01-01 00:00:00");

  const auto picture = Config->Shop->Picture;
  Load(records, true);
  EXPECT_EQ(Config->Shop->Picture, picture);
  EXPECT_EQ(Config->Shop->Offers.Count(), 2);
  Load({Record("shop", 101, R"({"picture":{"instanceID": -5},"best":{"m_FileID":1,"m_PathID":2},"title":"x"})",
               "Veltrane.TestShopConfig")});
  EXPECT_EQ(Config->Shop->Picture, picture);
  EXPECT_EQ(Config->Shop->Best->Price, 1);
  EXPECT_EQ(Config->Shop->Title, "x");

  EXPECT_EQ(Record("a", 0, "").DateModifiedLong(), 0);
  SerializedConfig undated = Record("a", 0, "");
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

  record.Data = R"({"pages":[{"title":"Journey","stickers":[{"id":"cat"},{"id":"new"},{"id":"","count":4},{"id":""},)"
                R"({"id":"sun"}]}]})";
  record.Overwrite(album);
  std::string stickers;
  for (const Sticker& sticker : album.Pages.at(0).Stickers)
    stickers += Engine::Format("{0}{1}{2} ", sticker.Id, sticker.Count, sticker.Picture ? "*" : "");
  EXPECT_EQ(stickers, "cat5* new0 4 3* sun1* ");

  album.Pages = {{"Trip", {{1, "cat", nullptr}}}, {"Home", {{5, "cat", picture}}}};
  record.Data =
      R"({"pages":[{"title":"Trip","stickers":[]},{"title":"Home","stickers":[{"id":"cat"}]}],"effect":null})";
  record.Overwrite(album);
  EXPECT_EQ(album.Pages.at(1).Stickers.at(0).Picture, picture) << "not that of the other cat";
  EXPECT_EQ(album.Effect, effect) << "earlier versions wrote null for a template";
  EXPECT_EQ(album.DateModified(), 200) << "or it would be older than the record at the next start";
  EXPECT_EQ(album.Identifier(), "album");
}

TEST_F(GameConfigTest, AssetsAreNamedByTheirPaths) {
  Content("words.txt", "sun");
  TextFileReference words;
  Engine::ReadRecord(words, R"("words")");
  EXPECT_EQ(words.Get()->Text, "sun");
  EXPECT_EQ(Engine::WriteRecord(words), R"({"Path":"words"})");
  EXPECT_EQ(TextFileReference("none").Get(), nullptr);
  EXPECT_TRUE(TextFileReference().IsEmpty());
  const CachedEnjinObjectReference<Engine::TextAsset> cached("words");
  const auto first = cached.Get();
  Engine::Resources::Get().Refresh();
  EXPECT_EQ(cached.Get(), first);
  first->MarkDestroyed();
  EXPECT_NE(cached.Get(), first);

  std::string path;
  EXPECT_TRUE(EnjinObjectReferenceUtils::TryStripResourcesPath("a/Resources/b/Resources/c/d.png", path));
  EXPECT_EQ(path, "c/d");
  EXPECT_FALSE(EnjinObjectReferenceUtils::TryStripResourcesPath("a/b.png", path));
}

TEST_F(GameConfigTest, AClassThatWasNeverListedIsRefused) {
  struct Unlisted : BaseConfig {};
  EXPECT_THROW(SerializedConfig("id", Unlisted(), false), std::logic_error);
}

}  // namespace
}  // namespace Veltrane
