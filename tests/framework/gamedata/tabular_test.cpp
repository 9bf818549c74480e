/*
 * Checks how lists inside a game configuration are filled from tables of JSON rows. The record
 * types at the top mark their fields with attributes, and ConfigDescriptor derives documents,
 * tables and columns from the root's type alone. Fill runs the whole path: text is parsed,
 * ReadRemoteConfigTables makes documents of it, and ModifyValues writes them into Config, which
 * the fixture builds anew for each test. The last two tests look at the stored form of a document
 * and at the text form of single cells.
 */
#include "engine/math/vector.h"
#include "engine/object/record.h"
#include "framework/core/scenes/scene_group.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/extras/core/asset_reference.h"
#include "framework/gamedata/config/base_game_config.h"
#include "framework/gamedata/config/list_base_config.h"
#include "framework/gamedata/tabular/custom_json_serializer.h"
#include "framework/gamedata/tabular/table_mapping.h"
#include "framework/util/collections/identified_item_reference.h"
#include "tests/support/engine_test.h"

namespace Veltrane {
namespace {

using Engine::TypeBuilder;
using enum TableMappingMode;

enum class Rarity { Common, Rare };
void Describe(Engine::EnumBuilder<Rarity>& values) {
  values.Values<Rarity::Common, Rarity::Rare>();
}

struct Coin : Engine::Object, IIdentifiedItem {};
// GetItem finds no coin for any id, so references are compared by the text of their id alone.
struct CoinReference : IdentifiedItemReference<Coin> {
  using IdentifiedItemReference::IdentifiedItemReference;

 protected:
  Coin* GetItem(const std::string&) const override { return nullptr; }
};

struct Price {
  static void Describe(TypeBuilder<Price>& type) { type.Field("Amount", &Price::Amount).Field("Of", &Price::Of); }
  int Amount = 1;
  CoinReference Of{"gold"};
};

// The defaults make the effect of a null cell visible: Any becomes null, Members becomes empty,
// Count keeps its 3.
struct Loose {
  static void Describe(TypeBuilder<Loose>& type) {
    type.Field("Any", &Loose::Any).Field("Members", &Loose::Members).Field("Count", &Loose::Count);
  }
  Attr Any = 1;
  AttrDic Members{{"a", 1}};
  int Count = 3;
};

/// A tile skin: marked for both ways of filling.
struct Skin : BaseConfig {
  // A list that is updated takes only the id and the marked fields as columns; one that is
  // overwritten takes Cost too, though it has no mark. Secret stays out of both. Columns are field
  // names in snake case, UnlockLevel giving unlock_level, unless the mark names another, as remark
  // does.
  static void Describe(TypeBuilder<Skin>& type) {
    type.Base<BaseConfig>()
        .Field("Id", &Skin::Id, TableMappingIdAttribute())
        .Field("UnlockLevel", &Skin::UnlockLevel, TableMappingFieldAttribute())
        .Field("Note", &Skin::Note, TableMappingFieldAttribute{"remark"}, TableMappingAllowNullAttribute())
        .Field("Cost", &Skin::Cost)
        .Field("Secret", &Skin::Secret, TableMappingDiscardFieldAttribute());
  }
  std::string Id;
  int UnlockLevel = 7;
  std::optional<std::string> Note;
  // Being optional is not enough to be emptied by a row: without TableMappingAllowNullAttribute, a
  // null cell leaves the price made here, with Amount 1.
  std::optional<Price> Cost = Price();
  int Secret = 0;
};

/// A plain record, with an id that only its name tells.
struct Level {
  // With no marks, this type suits only lists that are overwritten, where _id is taken for the id
  // and its column becomes id. Theme has neither a default nor leave to be null, so a row without
  // it is refused.
  static void Describe(TypeBuilder<Level>& type) {
    type.Field("_id", &Level::Id).Field("Words", &Level::Words).Field("Theme", &Level::Theme);
  }
  int Id = 0;
  std::vector<std::string> Words;
  std::optional<std::string> Theme;
};

struct NewSkinsList : ListBaseConfig<Skin> {};

struct Themes : BaseConfig {
  // The document is named after the field that holds this object, board_themes giving BoardThemes,
  // and the table after the list's field, skins giving Skins. Section and Document replace these
  // names. Unmarked gets no table.
  static void Describe(TypeBuilder<Themes>& type) {
    type.Base<BaseConfig>()
        .Field("skins", &Themes::Skins, TableMappingAttribute())
        .Field("newSkins", &Themes::NewSkins, TableMappingAttribute{.Section = "Fresh", .Mode = OverwriteElements})
        .Field("levels", &Themes::Levels, TableMappingAttribute{.Document = "Levels", .Mode = OverwriteElements})
        .Field("unmarked", &Themes::Unmarked);
  }
  ListBaseConfig<Skin> Skins;
  NewSkinsList NewSkins;
  std::vector<Level> Levels, Unmarked;
};

struct Root : BaseGameConfig {
  static void Describe(TypeBuilder<Root>& type) {
    type.Base<BaseGameConfig>().Field("board_themes", &Root::BoardThemes);
  }
  std::shared_ptr<Themes> BoardThemes = std::make_shared<Themes>();
};

// Each Case is one mistake: 0 joins two marks that exclude each other, 1 has two ids, 2 marks no
// id, 3 allows null where there can be none. The first three cost the list its table; the last
// loses only the leave to be null.
template <int Case>
struct Wrong {
  static void Describe(TypeBuilder<Wrong>& type) {
    if constexpr (Case == 0) type.Field("A", &Wrong::A, TableMappingIdAttribute(), TableMappingFieldAttribute());
    if constexpr (Case == 1) {
      type.Field("A", &Wrong::A, TableMappingIdAttribute()).Field("B", &Wrong::B, TableMappingIdAttribute());
    }
    if constexpr (Case == 2) type.Field("Id", &Wrong::A);  // a name is enough only for lists that are overwritten
    if constexpr (Case == 3) {
      type.Field("A", &Wrong::A, TableMappingIdAttribute(), TableMappingAllowNullAttribute())
          .Field("B", &Wrong::B, TableMappingFieldAttribute(), TableMappingAllowNullAttribute());
    }
  }
  std::optional<int> A;
  int B = 0;
};
struct WrongLists : BaseConfig {
  // Both three and again come to the table name Three; the first keeps it and the second is
  // ignored.
  static void Describe(TypeBuilder<WrongLists>& type) {
    type.Base<BaseConfig>()
        .Field("zero", &WrongLists::Zero, TableMappingAttribute())
        .Field("one", &WrongLists::One, TableMappingAttribute())
        .Field("two", &WrongLists::Two, TableMappingAttribute())
        .Field("three", &WrongLists::Three, TableMappingAttribute())
        .Field("again", &WrongLists::Three, TableMappingAttribute{.Section = "Three"});
  }
  std::vector<Wrong<0>> Zero;
  std::vector<Wrong<1>> One;
  std::vector<Wrong<2>> Two;
  std::vector<Wrong<3>> Three;
};
struct WrongRoot : BaseGameConfig {
  static void Describe(TypeBuilder<WrongRoot>& type) {
    type.Base<BaseGameConfig>()
        .Mark(TableMappingOptionsAttribute{.SingleDocument = true})
        .Field("lists", &WrongRoot::Lists)
        .Field("byValue", &WrongRoot::ByValue);
  }
  std::shared_ptr<WrongLists> Lists;
  WrongLists ByValue;  // no configuration object of its own
};

struct TabularTest : Testing::EngineTest {
  // Later tests count on these values: the null stays in the list as a third skin, Secret of a is
  // 1, the new skin with Id 1 has a uuid, and the only level has id 9.
  TabularTest() {
    Engine::ReadRecord(*Config, R"({"board_themes": {"_identifier": "themes",
      "skins": {"_identifier": "skins", "_configs": [
        {"_identifier": "a", "Id": "a", "Note": "old", "Secret": 1}, {"_identifier": "b", "Id": "b", "Note": "old"}, null]},
      "newSkins": {"_identifier": "new", "_configs": [{"_identifier": "c", "_uuid": "u1", "Id": "1"}]},
      "levels": [{"_id": 9}]}})");
  }
  // The documents are complete before ModifyValues touches Config. Exceptions from either step
  // pass on to the test.
  void Fill(std::string_view documents) {
    TableMapping::ModifyValues(
        Tables, TableMapping::ReadRemoteConfigTables(Tables, JsonAttrParser::SimpleParse(documents).AsDic()), *Config);
  }
  const std::vector<std::shared_ptr<Skin>>& Skins() const { return Config->BoardThemes->Skins.Configs(); }
  const std::vector<std::shared_ptr<Skin>>& NewSkins() const { return Config->BoardThemes->NewSkins.Configs(); }

  std::shared_ptr<Root> Config = std::make_shared<Root>();
  // Built from the type and not from Config, so it still holds after a test sets BoardThemes to
  // null.
  const ConfigDescriptor Tables{Engine::Type::Of<Root>(), UpdateValues};
};

std::string ColumnsOf(const ConfigDescriptor& tables, const std::string& document, const std::string& table) {
  std::string columns;
  for (const ColumnDescriptor& column : *tables.Documents().at(document).at(table).Row)
    columns += column.ColumnName + " ";
  return columns;
}

TEST_F(TabularTest, TablesAndColumnsFollowFromMarksAndNames) {
  EXPECT_EQ(Tables.AllConfigNames(),
            (std::vector<std::string>{"BoardThemes.Skins", "BoardThemes.Fresh", "Levels.Levels"}));
  EXPECT_EQ(ColumnsOf(Tables, "BoardThemes", "Skins"), "id unlock_level remark ");
  EXPECT_EQ(ColumnsOf(Tables, "BoardThemes", "Fresh"), "id unlock_level remark cost ");
  EXPECT_EQ(ColumnsOf(Tables, "Levels", "Levels"), "id words theme ");
  EXPECT_EQ(Tables.Documents().at("BoardThemes").at("Fresh").AssetsFolder, "Assets/GameData/Config/BoardThemes/Fresh");
}

TEST_F(TabularTest, WhatIsMarkedWronglyIsLoggedAndLeftOut) {
  EXPECT_EQ(ConfigDescriptor(Engine::Type::Of<WrongRoot>(), UpdateValues).AllConfigNames(),
            std::vector<std::string>{"Lists.Three"});
  // Messages are compared by position: the root's own mark first, then the lists in the order
  // described, and for a refused list the reason before the line that drops it.
  const std::vector<std::string> problems = TakeProblems();
  const char* expected[] = {
      "Ignored 'SingleDocument' marked in type 'Veltrane.WrongRoot' because 'Document' is null",
      "can be used on the same field: 'A' on 'Veltrane.Wrong<0>'. Use only one of them.",
      "Field 'zero' ignored: Could not create table descriptor for type 'Veltrane.Wrong<0>'",
      "ignored: One (and only one) 'TableMappingIdAttribute' is required in 'Veltrane.Wrong<1>'",
      "Field 'one' ignored: Could not create",
      "No field marked as \"TableMappingIdAttribute\" or named \"Id\", \"_id\" found in any field of "
      "'Veltrane.Wrong<2>'",
      "Field 'two' ignored: Could not create",
      "for field 'B' in 'Veltrane.Wrong<3>': Value types cannot be null",
      "for id 'A' in 'Veltrane.Wrong<3>': Ids cannot be null",
      "Field 'again' ignored: Table name 'Three' already added",
  };
  // Must end the test on a mismatch: the loop counts problems but also indexes expected, and could
  // otherwise read past its end.
  ASSERT_EQ(problems.size(), std::size(expected));
  for (std::size_t at = 0; at < problems.size(); ++at) {
    EXPECT_NE(problems[at].find(expected[at]), std::string::npos) << problems[at];
  }
}

TEST_F(TabularTest, RowsChangeTheElementsThatHaveTheirIds) {
  // For a, Secret and cost are no columns of this table, so Secret keeps 1. Null for b leaves its
  // level at 7. No element has the id z, and the last row has no id; both are passed over. The
  // document unknown is not mapped, so even a table of 5 raises no error.
  Fill(R"({"BoardThemes": {"Skins": [{"id": "a", "unlock_level": 3, "remark": "new", "Secret": 5, "cost": null},
                                     {"id": "b", "unlock_level": null}, {"id": "z", "unlock_level": 9}, {"unlock_level": 9}]},
           "unknown": {"Skins": 5}})");
  ASSERT_EQ(Skins().size(), 3u);
  EXPECT_EQ(Skins()[0]->UnlockLevel, 3);
  EXPECT_EQ(Skins()[0]->Note, "new");
  EXPECT_EQ(Skins()[0]->Secret, 1);
  EXPECT_TRUE(Skins()[0]->Cost) << "no column";
  EXPECT_EQ(Skins()[1]->UnlockLevel, 7);
  EXPECT_EQ(Skins()[1]->Note, std::nullopt) << "a missing value empties what may be empty";
}

TEST_F(TabularTest, RowsTakeThePlaceOfAllElements) {
  // Ids meet as text: the number 2 becomes "2", and "1" finds the old element with Id 1. The key
  // new, unknown to Price, is skipped.
  Fill(R"({"BoardThemes": {"Fresh": [{"id": 2, "unlock_level": 20, "cost": {"Amount": 5, "Of": "gem", "new": []}},
                                     {"id": "1", "cost": null}]},
           "Levels": {"Levels": [{"id": 5, "words": ["SUN", "SEA"], "theme": "[1]"}]}})");
  ASSERT_EQ(NewSkins().size(), 2u);
  // Elements follow the order of the rows, so this is the one with id 2. Use the reference only
  // before the next Fill, which drops these elements.
  const Skin& second = *NewSkins()[0];
  EXPECT_EQ(second.Id, "2");
  EXPECT_EQ(second.UnlockLevel, 20);
  EXPECT_EQ(second.Cost->Amount, 5);
  EXPECT_EQ(second.Cost->Of.Id(), "gem");
  EXPECT_EQ(second.Name, "2(ConfigManager)");
  EXPECT_EQ(second.Uuid(), "");
  EXPECT_EQ(NewSkins()[1]->Uuid(), "u1") << "that of the element it replaces";
  EXPECT_EQ(NewSkins()[1]->Cost->Amount, 1) << "as it was made";
  EXPECT_EQ(Config->AllConfigs().at("ConfigManager/BoardThemes/Fresh/2"), NewSkins()[0]);
  EXPECT_EQ(Config->BoardThemes->NewSkins.ElementsIdentifiers().size(), 2u);
  ASSERT_EQ(Config->BoardThemes->Levels.size(), 1u);
  EXPECT_EQ(Config->BoardThemes->Levels[0].Words[1], "SEA");
  EXPECT_EQ(Config->BoardThemes->Levels[0].Theme, "[1]") << "a text, whatever it looks like";

  // An empty table removes all elements, unlike a null one, which leaves the list alone.
  Fill(R"({"BoardThemes": {"Fresh": []}})");
  EXPECT_TRUE(NewSkins().empty());
  // Now there is no object to hold the list. The table has to be skipped, as an exception would
  // fail the test.
  Config->BoardThemes = nullptr;
  Fill(R"({"BoardThemes": {"Fresh": [{"id": 2}]}})");
}

TEST_F(TabularTest, ATableThatDoesNotFitChangesNothingAndStopsNoOther) {
  const std::string place = "The table Levels of document Levels does not fit: ";
  const std::string fits = R"("BoardThemes": {"Skins": [{"id": "a", "unlock_level": 3}]})";
  const std::pair<const char*, const char*> cases[] = {
      {R"([{"id": 1, "theme": "x"}, {"id": 2}])",
       "Tabular object field 'Theme' is not initialized for an instance of type 'std.optional<text >' because no value "
       "in column 'theme' was found in document 'Levels' section '2' for this row and field was not explicitly "
       "initialized on construction"},
      {R"([{"id": 1, "theme": "x"}, {"id": "x", "theme": "x"}])", "id: expected a number, found \"x\""},
  };
  for (const auto& [rows, problem] : cases) {
    // Reset in each round, so that the 3 below can only come from this Fill.
    Skins()[0]->UnlockLevel = 0;
    try {
      Fill(R"({"Levels": {"Levels": )" + std::string(rows) + "}, " + fits + "}");
      ADD_FAILURE() << rows;
    } catch (const std::exception& error) {
      EXPECT_EQ(error.what(), place + problem);
    }
    // The row with id 1 fits in both cases, yet must not show up: a table is applied as a whole or
    // not at all.
    EXPECT_EQ(Config->BoardThemes->Levels.at(0).Id, 9);
    EXPECT_EQ(Skins()[0]->UnlockLevel, 3);
  }
  // Both tables fail: a level without a theme, and 2.5 for an int. One reason is thrown, the other
  // is logged.
  EXPECT_THROW(
      Fill(R"({"Levels": {"Levels": [{"id": 2}]}, "BoardThemes": {"Skins": [{"id": "a", "unlock_level": 2.5}]}})"),
      std::runtime_error);
  EXPECT_EQ(TakeProblems().size(), 1u) << "the second reason; whoever asked has the first";
  // An id given twice makes the whole table unfit; neither row wins over the other.
  for (const auto& [broken, problem] : {std::pair(R"([{"id": "a"}, {"id": "a"}])", "it has two rows a"),
                                        {R"("much")", "it is neither a list nor an object"},
                                        {"[5]", "a row is neither a list nor an object"}}) {
    try {
      Fill(R"({"BoardThemes": {"Skins": )" + std::string(broken) + "}}");
      ADD_FAILURE() << broken;
    } catch (const std::exception& error) {
      EXPECT_EQ(error.what(), std::string("The table Skins of document BoardThemes does not fit: ") + problem);
    }
  }
  // Text that holds JSON is opened at each level: the document is a string, and so is the row
  // inside it. Null for Levels counts as no table.
  Fill(
      R"({"BoardThemes": "{\"Skins\": [\"{\\\"id\\\": \\\"a\\\", \\\"unlock_level\\\": 4}\"]}", "Levels": {"Levels": null}})");
  EXPECT_EQ(Skins()[0]->UnlockLevel, 4);
  EXPECT_EQ(Config->BoardThemes->Levels.size(), 1u);
}

TEST_F(TabularTest, DocumentsAreStoredAsTheyCame) {
  // Rows may also come as an object: its key x is dropped and the row is filed under its id. The
  // cell more is kept though no column has that name, while the table no, unknown to Tables, is
  // left out.
  const auto documents = TableMapping::ReadRemoteConfigTables(
      Tables,
      JsonAttrParser::SimpleParse(R"({"BoardThemes": {"Skins": {"x": {"id": 1, "more": [1.5, "a"]}}, "no": []}})")
          .AsDic());
  // Keys and values are parallel lists matched by position. Each cell is text: the number 1
  // becomes "1", a list its compact JSON.
  const std::string stored =
      R"({"_tables":{"keyData":["Skins"],"valueData":[{"_idToRowValues":{"keyData":["1"],"valueData":[)"
      R"({"keyData":["id","more"],"valueData":["1","[1.5,\"a\"]"]}]}}]}})";
  EXPECT_EQ(Engine::WriteRecord(documents.at("BoardThemes")), stored);
  RemoteDocumentData read;
  Engine::ReadRecord(read, stored);
  EXPECT_EQ(Engine::WriteRecord(read), stored);
}

// Writes the value, reads the text back and writes again, so T needs no comparison operator. The
// cell must be spelled just as the serializer writes it. ASSERT_TRUE guards the dereference but
// leaves only this helper, not the calling test.
template <class T>
void ExpectCell(const T& value, const char* cell) {
  EXPECT_EQ(CustomJsonSerializer::SerializeObject(value), cell);
  const auto read = CustomJsonSerializer::DeserializeObject<T>(cell);
  ASSERT_TRUE(read) << cell;
  EXPECT_EQ(CustomJsonSerializer::SerializeObject(*read), cell);
}

TEST_F(TabularTest, CellsHaveFormsOfTheirOwn) {
  ExpectCell(Rarity::Rare, R"("Rare")");
  ExpectCell(SpriteReference("tiles/sea"), R"("tiles/sea")");
  ExpectCell(CoinReference("[1]"), R"("[1]")");
  ExpectCell(std::vector{Price{2, CoinReference("gem")}}, R"([{"Amount":2,"Of":"gem"}])");
  // Channels are scaled by 255 and rounded, halves to the even number: 0.5 gives 127.5 and so 128,
  // 0.3 gives 76.5 and so 76. Nothing is cut off above 1, as 2 gives 510.
  ExpectCell(Engine::Color{0.5f, 0.3f, 2, 0}, R"({"r":128,"g":76,"b":510,"a":0})");
  ExpectCell(SceneField("main"), R"({"sceneName":"main"})");
  ExpectCell(AttrDic{{"a", AttrList::Of(1, 2.5, Attr())}}, R"({"a":[1,2.5,null]})");
  ExpectCell(Loose{AttrValue(), AttrDic(), 7}, R"({"Any":null,"Members":{},"Count":7})");
  const auto cleared = CustomJsonSerializer::DeserializeObject<Loose>(R"({"Any":null,"Members":null,"Count":null})");
  EXPECT_EQ(CustomJsonSerializer::SerializeObject(*cleared), R"({"Any":null,"Members":{},"Count":3})");
  EXPECT_EQ(CustomJsonSerializer::DeserializeObject<Engine::Color>(R"({"r":255,"x":1})"), (Engine::Color{1, 0, 0, 0}));
  EXPECT_EQ(CustomJsonSerializer::DeserializeObject<Engine::Color>(R"("{\"r\":255}")"), (Engine::Color{1, 0, 0, 0}));
  EXPECT_EQ(CustomJsonSerializer::DeserializeObject<AttrDic>(R"("{\"a\":7}")")->Get("a").ToInt(), 7);
  EXPECT_EQ(CustomJsonSerializer::DeserializeObject<std::string>("7"), "7");
  EXPECT_EQ(CustomJsonSerializer::DeserializeObject<int>(R"("7")"), 7);
  EXPECT_EQ(CustomJsonSerializer::DeserializeObject<std::vector<float>>(R"(["2.5"])"), std::vector{2.5f});
  EXPECT_EQ(CustomJsonSerializer::DeserializeObject<Rarity>(R"("1")"), Rarity::Rare);
  EXPECT_EQ(CustomJsonSerializer::DeserializeObject<int>("null"), std::nullopt);
  EXPECT_FALSE(CustomJsonSerializer::DeserializeObject<int>(R"("")"));
  EXPECT_FALSE(CustomJsonSerializer::DeserializeObject<Price>(R"("")"));
  EXPECT_TRUE(CustomJsonSerializer::DeserializeObject<std::optional<std::string>>(R"("")"));
  EXPECT_TRUE(CustomJsonSerializer::DeserializeObject<CoinReference>(R"("")"));

  // The second parameter only serves to deduce T; its value is not used. The result is the
  // exception's message, or "none" when reading succeeds.
  const auto problem = []<class T>(const char* cell, T) -> std::string {
    try {
      CustomJsonSerializer::DeserializeObject<T>(cell);
      return "none";
    } catch (const std::exception& error) {
      return error.what();
    }
  };
  EXPECT_EQ(problem("5", SpriteReference()), "Unexpected TokenType Integer!");
  EXPECT_EQ(problem(R"({"_id":"gold"})", CoinReference()), "Unexpected TokenType StartObject!");
  EXPECT_EQ(problem(R"({"r":0.5})", Engine::Color()), "Unexpected token!");
  EXPECT_EQ(problem(R"("#fff")", Engine::Color()), "Unexpected token!");
  EXPECT_EQ(problem("[1]", AttrDic()), "Veltrane.AttrDic cannot hold a list");
  EXPECT_EQ(problem(R"("Epic")", Rarity()), "expected one of Common, Rare, found \"Epic\"");
  EXPECT_EQ(problem(R"("7")", Rarity()), "expected one of Common, Rare, found 7");
  // The list is not closed. Only the throwing is checked, not the wording.
  EXPECT_NE(problem("[1", std::vector<int>()), "none");
}

}  // namespace
}  // namespace Veltrane
