// The configuration and the player, as the real game loads them.
#include <climits>
#include <regex>

#include "engine/files/file_writer.h"
#include "engine/files/resources.h"
#include "engine/object/record.h"
#include "framework/backend/user/user.h"
#include "framework/backend/user/user_service.h"
#include "framework/core/services/services.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"
#include "framework/gamedata/game_data_loader.h"
#include "game/board/vanity/vanity_config.h"
#include "game/features/ads/config/video_ads_config_collection.h"
#include "game/features/progress/player_model_providers.h"
#include "game/features/reminders/notification_collection_data.h"
#include "game/features/themes/player_theme_provider.h"
#include "game/features/themes/unlocks.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/economy/new_player_data.h"
#include "game/model/levels/level_model_collection.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/game_model.h"
#include "game/model/player/trivia_player_model.h"
#include "game/model/providers/levels_providers.h"
#include "game/model/wordstack/ws_level_model.h"
#include "game/program/zelkin_config_data_parser_service.h"
#include "game/screens/home/pallomar_utils.h"
#include "game/screens/levelend/won_level.h"
#include "game/trivia/config/trivia_config.h"
#include "tests/support/game/game_test.h"
#include "tests/support/record_values.h"

namespace Zelkin {
namespace {

using namespace Veltrane;

// LoadMode picks the mode and loads the game; the static helpers look their services up on every
// call, so after another LoadMode they answer for the game that was loaded last.
class GameDataTest : public Testing::GameTest {
 protected:
  template <class T>
  static T& Get() {
    return *Services::Get().Resolve<T>();
  }
  static GameConfig& Config() { return *Get<GameDataProxy>().Config(); }
  static GameModel& Model() { return *Get<GameDataProxy>().Model(); }
  static GameModeManager& Modes() { return Get<GameModeManager>(); }
  static IGameMode& Mode() { return *Modes().GameMode(); }

  // The mode is a start option, so it must be set before Load reads it. A second call within one
  // test acts as a restart that meets the saved player and the cached configuration again.
  void LoadMode(const char* mode) {
    Options.Mode = mode;
    Load();
  }
  // Parses the built-in document anew on each call. AsDic and AsList edit the tree in place, even
  // through a const Attr, so a test can change its own tree and still compare it with a second,
  // untouched one.
  static Attr BuiltIn() {
    return JsonAttrParser::SimpleParse(Engine::Resources::Get().Load<Engine::TextAsset>("game")->Text);
  }
};

TEST_F(GameDataTest, EveryModeLoadsItsOwnLevels) {
  for (const char* name : {"CROSSWORD_CROSSED", "VESSEN_THEME_WHEEL", "VESSEN_THEME_HINT_WHEEL", "QUARRICK", "CROSSED",
                           "UNCROSSED", "SEARCH", "STACKS", "STACKS_CROSSED"}) {
    SCOPED_TRACE(name);
    LoadMode(name);
    EXPECT_EQ(Engine::ToText(Config().GameModeData.Mode), name);
    EXPECT_EQ(Mode().CurrentLevel(), 1);  // although the other modes were played on
    EXPECT_GT(Mode().MaxLevel(), 20);
    EXPECT_FALSE(Modes().IsBoostUnlocked(CommodityType::BOOST_HINT));
    // MaxLevel is the number of the last level, and standing on it is already enough for
    // NoMoreLevels.
    Mode().CheatJumpLevel(Mode().MaxLevel());
    EXPECT_TRUE(Mode().NoMoreLevels());
    EXPECT_TRUE(Modes().IsBoostUnlocked(CommodityType::BOOST_HINT));
    // A coin is no boost, so even the last level does not unlock it.
    EXPECT_FALSE(Modes().IsBoostUnlocked(CommodityType::COIN));
  }
}

TEST_F(GameDataTest, WhereAServerHasNoLevelsOfTheModeTheBuiltInOnesCount) {
  // The stack and search modes take their levels from these tables, the crossword and trivia modes
  // from sections of the config. Both sources are emptied: the lists here, the sections by the
  // Remove calls below.
  const Attr documents = JsonAttrParser::SimpleParse(R"({"game": {},
      "StackLevelsConfigTabular": {"StackLevelConfigList": []}, "SearchLevelsConfigTabular": {"SearchLevelConfigList": []},
      "StackCrossedLevelsConfigTabular": {"StackLevelConfigList": []}})");
  for (const char* name : {"CROSSWORD_CROSSED", "QUARRICK", "SEARCH", "STACKS", "STACKS_CROSSED", "TRIVIA"}) {
    SCOPED_TRACE(name);
    // LoadRemote caches what it gets. With a folder for each mode, the next pass does not start
    // from the document without levels.
    Options.Data = Folder / name;
    LoadMode(name);
    const int levels = Mode().MaxLevel();
    AttrDic config = BuiltIn()["config"].AsDic();
    for (const char* section : {"crossword-crossed", "crossword-uncrossed", "trivia"}) config.Remove(section);
    ASSERT_EQ(Get<GameDataLoader>().DoLoadGameData(documents, {}, true), GameDataParseResult::Success);
    Get<ZelkinConfigDataParserService>().LoadRemote(AttrDic{{"config", config}});
    EXPECT_EQ(Mode().MaxLevel(), levels);
    // The two loads together log one problem, whichever of them is the source of this mode's
    // levels.
    EXPECT_EQ(TakeProblems().size(), 1u);
  }
}

TEST_F(GameDataTest, AChapterEndsWithALevelThatPays) {
  LoadMode("CROSSED");
  // Mode() is looked up when the lambda runs, so it serves whichever mode was loaded last. A bound
  // that does not exist is shown as -1.
  const auto chapters = [](std::initializer_list<int> levels) {
    std::string text;
    for (int level : levels) {
      text += Engine::Format("{0}..{1} ", Mode().GetChapterStartLevel(level), Mode().GetChapterEndLevel(level));
    }
    return text;
  };
  AttrDic levels;
  // Levels 1, 5 and 10 pay, and a chapter ends there: 3 and 5 lie in 2..5, and 6 in 6..10. Nothing
  // pays after 10, hence the open chapter 11..-1, which takes in 13 although the levels stop at
  // 12.
  for (int id = 1; id <= 12; ++id) {
    const bool pays = id == 1 || id == 5 || id == 10;
    levels.Set(Engine::ToText(id), AttrDic{{"level_id", id}, {"rewards", pays ? AttrDic{{"gold", 5}} : AttrDic()}});
  }
  Mode().Parse({{"crossed-levels", AttrDic{{"crossed-levels", levels}}}});
  EXPECT_EQ(chapters({1, 2, 3, 5, 6, 11, 13}), "1..1 1..5 2..5 2..5 6..10 11..-1 11..-1 ");
  // Parsing replaces the levels instead of adding to them. Without the section none are left, and
  // level 1 has no chapter.
  Mode().Parse({});
  EXPECT_EQ(chapters({1}), "-1..-1 ");

  LoadMode("STACKS");
  // In this mode a reward on level 1 does not cut off a chapter: level 3 still starts at 1,
  // whereas above it started at 2.
  Get<StackLevelsProvider>().GetStackLevel(1)->Rewards->Currency.Set("gold", 5);
  EXPECT_EQ(chapters({3, 5, 6}), "1..5 1..5 6..10 ");

  LoadMode("CROSSWORD_CROSSED");
  EXPECT_EQ(Mode().GetChapterStartLevel(1), -1);
  EXPECT_EQ(Mode().GetChapterEndLevel(1), -1);
}

TEST_F(GameDataTest, ThePlayerIsTheSameAfterARestart) {
  LoadMode("CROSSWORD_CROSSED");
  // A member that is not saved would show up as a difference after the restart. The user id is
  // overwritten as well, so the real one is put back in the next line.
  Testing::FillRecord(Model());
  Model().PlayerData().UserId = Get<IUserService>().UserId();
  const auto level = Config().LevelModelCollection->GetLevel(1, 0);
  std::vector<std::string> found;
  SharedWords bonusWords;
  PlayerBoardModel& player = *Modes().GetPlayerCrosswordCrossedModelByTheme();
  // From here on bonusWords refers to the list inside the saved level, which is why the word
  // pushed next reaches the save without being assigned to it.
  player.LoadSavedLevel(*level, found, bonusWords);
  bonusWords->push_back("ETA");
  player.SavedLevel->WordsFound.push_back(level->Words.begin()->first);
  // More than 32 bits hold (2147483647), so an amount cut down to an int on its way through the
  // save would be noticed.
  Model().Currency.Set("gold", 12345678901);
  Model().PlayerTutorialModel.SetTutorialCheckpoint("intro", "second");
  Model().SpinningWheelData.LastFreeSpinningWheelTimestamp = 77;
  Modes().GetPlayerTriviaModelByTheme()->MilestoneStorageData.Level = 4;
  Modes().GetPlayerWordSearchModelByTheme()->OldSearchLevelProgress = {.BoardWidth = 1, .BoardTileData = {{u'ñ'}}};
  Modes().GetPlayerWordStackModelByTheme()->OldStackLevelProgress = {.HintedWords = {{"CAT", {{2, 1}}}}};
  const std::string before = Testing::ValuesOf(Model());

  LoadMode("CROSSWORD_CROSSED");
  EXPECT_EQ(Testing::ValuesOf(Model()), before);
  const auto saved = Modes().GetPlayerCrosswordCrossedModelByTheme()->SavedLevel;
  ASSERT_TRUE(saved);
  EXPECT_TRUE(saved->Matches(*Config().LevelModelCollection->GetLevel(1, 0)));
  EXPECT_EQ(saved->BonusWordsFound, std::vector<std::string>{"ETA"});
  // The first word of the level was saved as found, so the hint moves on to the second in the
  // order of Words.
  EXPECT_EQ(Mode().NotificationHintWord(), level->Words.begin()[1].first);
}

TEST_F(GameDataTest, SavedGamesAreReadByTheNamesThatTheyHave) {
  const std::string saved = Engine::ReadFile(Engine::Paths::Content() / "../tests/game/model/saved_game.json").value();
  GameModel player;
  // Strict, it throws for a name that it does not know.
  Engine::RecordReader().Read(Engine::Type::Of<GameModel>(), &player, Engine::Json::Parse(saved));
  // Keeps each run of three or more digits on a line of its own and drops all other text:
  // {"Level": 1234, "Score": 56} becomes 1234. Names and punctuation may then differ, but the
  // values must come in the same order.
  const auto numbersIn = [](const std::string& text) {
    return std::regex_replace(text, std::regex("\\d{3,}"), "$&\n", std::regex_constants::format_no_copy);
  };
  EXPECT_EQ(numbersIn(Testing::ValuesOf(player)), numbersIn(saved))
      << "a name has gone to another member, or the members were reordered";
}

TEST_F(GameDataTest, AnOlderLayoutIsCarriedOverWhereItIsAhead) {
  Engine::Type::Of<GameModel>();
  GameModel model;
  // As key: level/score, the old layout holds 0: 5/1, 1: 5/2, 2: 2/0 and a null at 3; the new one
  // holds 0: 5/9 and 1: 4/9. At 0 the levels tie and the new entry stays. At 1 the old one is
  // ahead and replaces the new one whole, lower score included. Entry 2 is added and the null is
  // skipped.
  model.LoadFromJson(R"({
    "WordStackModels":      {"keyData": [0, 1, 2, 3], "valueData": [{"Level": 5, "Score": 1}, {"Level": 5, "Score": 2}, {"Level": 2}, null]},
    "EnjinWordStackModels": {"keyData": [0, 1], "valueData": [{"Level": 5, "Score": 9}, {"Level": 4, "Score": 9}]},
    "CrossWordModels":      {"keyData": [0], "valueData": [{"CurrentCrossWordLevel": 7}]}})");
  // The answer is dropped: the comparison is made for what it does to the model, before the stacks
  // are read.
  model.IsBetterThan(GameModel());
  std::string stacks;
  for (const auto& [theme, stack] : model.EnjinWordStackModels)
    stacks += Engine::Format("{0}/{1} ", stack->Level, stack->Score);
  EXPECT_EQ(stacks, "5/9 5/2 2/0 ");
  EXPECT_EQ(model.EnjinCrossWordModels.ForTheme(ThemeMode::PALLOMAR).Level, 7);
}

TEST_F(GameDataTest, ASavedLevelBelowTheFirstBecomesTheFirst) {
  // The element type is deduced from the first entry, which is why it alone spells out std::pair.
  // INT_MIN is the level from which subtracting 1 would overflow.
  for (const auto& [mode, level] : {std::pair("STACKS", 0), {"SEARCH", -1}, {"CROSSED", INT_MIN}}) {
    SCOPED_TRACE(mode);
    LoadMode(mode);
    Settle();
    // The jump stores the bad level as it is. The correction belongs to loading, hence the second
    // LoadMode.
    Mode().CheatJumpLevel(level);
    LoadMode(mode);
    Settle();
    EXPECT_EQ(Mode().CurrentLevel(), 1);
    const std::vector<std::string> problems = TakeProblems();
    EXPECT_FALSE(problems.empty());
    for (const std::string& line : problems) EXPECT_TRUE(line.starts_with("The saved game is at level")) << line;
  }
}

TEST_F(GameDataTest, TheSkinThatIsFetchedAheadIsTheNextOneOfThePlayedMode) {
  LoadMode("CROSSWORD_CROSSED");
  Settle();
  Mode().CheatJumpLevel(10);
  // At level 10 the next skin must be the one at index 1. A preload of any other skin would not
  // ask for this name, and the search below would fail.
  Unlocks::TileProgress().TileRewardConfigs[1]->Tile_bundle_hint = "not_shipped";  // so that asking for it is logged
  Pallomar::Utils::PreloadTileRewardImage();
  Settle();
  const std::vector<std::string> problems = TakeProblems();
  ASSERT_FALSE(problems.empty());
  EXPECT_NE(problems[0].find("not_shipped"), std::string::npos) << problems[0];
}

TEST_F(GameDataTest, TheCachedDocumentIsUsedUnlessItIsOlderOrBroken) {
  LoadMode("CROSSWORD_CROSSED");
  // Saved progress depends on this number: SavedLevelModel starts afresh when the hash of its
  // level has changed.
  const std::int32_t hash = Config().LevelModelCollection->GetLevel(7, 0)->LevelHash;
  const Attr document = BuiltIn();
  const std::int64_t version = ZelkinConfigDataParserService::GetZelkinConfigVersion(document);
  // A global that the built-in document lacks. Its presence after LoadLocal tells which of the two
  // documents was used.
  document["config"]["globals"]["globals"].AsList().Add(AttrDic{{"key", "from_backend"}, {"value", true}});
  AttrDic clues = document["config"]["crossword-crossed"]["levels"]["7"]["data"]["questions"].AsDic();
  clues.Set(clues.begin()->first, "A corrected clue");
  auto& parser = Get<ZelkinConfigDataParserService>();
  const auto startsFromCache = [&] {
    parser.LoadLocal();
    return Config().Globals.contains("from_backend");
  };
  EXPECT_FALSE(startsFromCache());
  // LoadRemote also leaves the document in the cache. Its version equals the built-in one, and
  // equal counts as new enough.
  parser.LoadRemote(document);
  EXPECT_TRUE(startsFromCache());
  EXPECT_EQ(Config().LevelModelCollection->GetLevel(7, 0)->LevelHash, hash) << "a corrected clue begins no board anew";

  // One below the built-in version makes the cache outdated, so the built-in document is used
  // although the cached one is intact.
  Engine::WriteFile(Engine::Paths::Data() / "local_config_version.json",
                    JsonAttrSerializer().Serialize(AttrDic{{"config_version", version - 1}}));
  EXPECT_FALSE(startsFromCache());
  for (const auto& [file, text] : {std::pair("local_config.json", ""), std::pair("local_config.json", "{\"config\": {"),
                                   std::pair("local_config_version.json", "{{")}) {
    // Puts a good cache back before each file is broken. Without the Wait, a write still under way
    // could land on top of the broken text.
    parser.LoadRemote(document);
    Engine::FileWriter::Get().Wait();
    Engine::WriteFile(Engine::Paths::Data() / file, text);
    EXPECT_FALSE(startsFromCache()) << text;
    EXPECT_EQ(TakeProblems().size(), 1u);
  }
}

TEST_F(GameDataTest, StartingCurrenciesComeOnceAndNotOnTopOfTheTemplate) {
  LoadMode("CROSSED");
  Get<IUserService>().User()->IsNewUser = true;
  // Say the template gives 200 gold: 170 are left after spending 30. A configured start of 300
  // then adds just its surplus over the template, 100, which makes 270, or initial + 70. Adding
  // all 300 would make 470, and a second grant would show in the second parse.
  const std::int64_t initial = Model().Currency["gold"];
  Model().Currency.Substract(CurrencyValue("gold", 30));  // played before the first login
  Config().NewPlayerData->Currencies.Configs().at(0)->Amount = static_cast<int>(initial) + 100;
  for (int parse = 0; parse < 2; ++parse) {
    Get<ZelkinConfigDataParserService>().LoadLocal();
    EXPECT_EQ(Model().Currency["gold"], initial + 70);
  }
}

TEST_F(GameDataTest, ALevelUpDropsTheHeapAndEquipsTheThemeItUnlocks) {
  LoadMode("STACKS");
  const auto themes = Config().ThemeCollectionConfigTabular->ThemeConfigList.Configs();
  const int unlock = themes[1]->Unlock_level;
  auto& provider = Get<PlayerWordStackModelProvider>();
  // One level before the unlock, so the first Complete has to leave the theme alone and the second
  // one has to equip it.
  Mode().CheatJumpLevel(unlock - 1);
  const std::vector<std::string> words = Get<StackLevelsProvider>().GetStackLevel(unlock - 1)->WordList;
  // With its first word solved, the heap is unfinished and the second word is the hint. Completing
  // the level must clear that progress, and the hint with it.
  provider.OnStackLevelProgressChange({.SolvedWords = {words[0]}});
  EXPECT_EQ(Mode().NotificationHintWord(), words[1]);

  WonLevel::Complete(unlock - 1, nullptr);
  EXPECT_EQ(Mode().NotificationHintWord(), std::nullopt);
  EXPECT_EQ(Model().EquipTheme.ThemeId, "");
  Mode().CheatJumpLevel(1);
  WonLevel::Complete(unlock, nullptr);  // whatever the player's level is meanwhile
  EXPECT_EQ(Model().EquipTheme.ThemeId, themes[1]->Id);

  // Progress counts from the last unlock to the next one: with unlocks at 10 and 25, level 11
  // stands at 1 of 15.
  const ThemeProgressModel progress = Get<ThemeCollectionConfigProvider>().GetThemeProgress(unlock + 1);
  EXPECT_EQ(progress.ThemeConfigs[0], themes[1]);
  EXPECT_EQ(progress.CurrentProgress, 1);
  EXPECT_EQ(progress.MaxProgress, themes[2]->Unlock_level - unlock);
  // On the unlock level itself the former theme still shows, since the new one comes with
  // completing that level. Beyond the last unlock the last theme stays.
  EXPECT_EQ(Get<PlayerThemeProvider>().GetCurrentTheme(unlock), themes[0]);
  EXPECT_EQ(Get<PlayerThemeProvider>().GetCurrentTheme(100000), themes.back());
}

TEST_F(GameDataTest, TheBuildTurnsHeapsAndGridsIntoRows) {
  LoadMode("STACKS");
  EXPECT_EQ(Get<StackLevelsProvider>().GetStackLevel(1)->Id, "WS_001");
  for (int number = 1; number <= Mode().MaxLevel(); ++number) {
    const auto row = Get<StackLevelsProvider>().GetStackLevel(number);
    if (row->PrefixLayout.Rows.empty()) continue;
    EXPECT_EQ(std::ranges::count(row->PrefixLayout.Rows[0].Letters, ""), 0) << "the floor comes first";
  }
  // Level numbers start at 1, so 0 and the number after the last give null, as does a search level
  // while a stack mode is loaded. The three misses log one problem between them.
  EXPECT_EQ(Get<StackLevelsProvider>().GetStackLevel(0), nullptr);
  EXPECT_EQ(Get<StackLevelsProvider>().GetStackLevel(Mode().MaxLevel() + 1), nullptr);
  EXPECT_EQ(Get<SearchLevelsProvider>().GetSearchLevel(1), nullptr);
  EXPECT_EQ(TakeProblems().size(), 1u);

  LoadMode("STACKS_CROSSED");
  for (int number = 1; number <= Mode().MaxLevel(); ++number) {
    const auto row = Get<StackCrossedLevelsProvider>().GetStackLevel(number);
    // The layout is stored as JSON text and read here as a crossword. Equal sizes rule out extra
    // words on the board, and the loop below rules out missing ones.
    const LevelModel crossword({{"data", JsonAttrParser::SimpleParse(row->CrossedLayout)}}, number);
    EXPECT_EQ(crossword.Words.size(), row->WordList.size()) << row->Id;
    for (const std::string& word : row->WordList) EXPECT_TRUE(crossword.Words.contains(word)) << word;
  }
}

TEST_F(GameDataTest, ATableOfTheBackendReplacesTheRowsAndIsKept) {
  LoadMode("STACKS");
  // The rows carry no level number: their places in the list make them levels 1 and 2. The first
  // one pays gold, so the first chapter ends with it.
  const Attr documents =
      JsonAttrParser::SimpleParse(R"({"game": {}, "StackLevelsConfigTabular": {"StackLevelConfigList": [
    {"id": "A", "title": "One", "word_list": ["CAT"], "prefix_layout": {}, "rewards": {"Currency": {"gold": 5}}},
    {"id": "B", "title": "Two", "word_list": ["DOG"], "prefix_layout": {}, "rewards": {}}]}})");
  ASSERT_EQ(Get<GameDataLoader>().DoLoadGameData(documents, {}, true), GameDataParseResult::Success);
  LoadMode("STACKS");
  ASSERT_EQ(Mode().MaxLevel(), 2);
  EXPECT_EQ(Get<StackLevelsProvider>().GetStackLevel(2)->WordList, std::vector<std::string>{"DOG"});
  EXPECT_EQ(Mode().GetChapterEndLevel(1), 1);
}

TEST_F(GameDataTest, GlobalsAreObjectsOrListsAndAMissingOneWarns) {
  GameConfig config;
  // Set before parsing, because mode and theme choose the section "stacks-theme-modifications" and
  // the entry "COOKING" in it; the lower-case "cooking" is a different key.
  config.GameModeData = {GameMode::STACKS, ThemeMode::COOKING};
  GlobalsConfigParser(config).Parse(JsonAttrParser::SimpleParse(R"({
    "globals": {"globals": [{"key": "a", "value": 1}, {"value": 2}, 3, {"key": "a", "value": 4}], "boosters": {"b": 5}},
    "stacks-theme-modifications": {"cooking": {"c": 6}, "COOKING": {"c": 7}}})"));
  // The entry without a key and the bare 3 are passed over, and of the two values for "a" the
  // later one stays.
  EXPECT_EQ(config.Globals, (GlobalsMap{{"a", 4}}));
  EXPECT_EQ(config.GetBoosterGlobal("b").ToInt(), 5);
  EXPECT_EQ(config.GetThemeModification("c").ToInt(), 7);
  EXPECT_EQ(config.GetBannerGlobal("b").ToInt(), 0);
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(GameDataTest, AServersGlobalThatIsNoNumberOrSwitchHasTheBuiltInValue) {
  LoadMode("TRIVIA");
  const Attr builtIn = BuiltIn()["config"]["globals"]["boosters"];
  const char *price = "boost_hint_price", *isOn = "boost_hint_TRIVIA_enabled";
  // The switch must be on in the built-in document, or the refused "yes" below, which falls back
  // to it, could not be told from off.
  ASSERT_TRUE(builtIn[isOn].ToBool());
  const int usual = builtIn[price].ToInt();
  // Each row holds the name, the JSON that is sent, the expected value and whether it is refused.
  // Numbers may come as text and are cut, not rounded: 7.5 gives 7.
  for (const auto& [name, sent, expected, isRefused] :
       {std::tuple<const char*, const char*, int, bool>{price, "7.5", 7, false},
        {price, R"("7")", 7, false},
        {price, R"("7.5")", 7, false},
        {price, R"("")", usual, true},
        {price, R"("true")", usual, true},
        {price, "true", usual, true},
        {price, "null", usual, true},
        {price, "[7]", usual, true},
        {isOn, "1", 1, false},
        {isOn, R"("True")", 1, false},
        {isOn, R"("false")", 0, false},
        {isOn, R"("0")", 0, false},
        {isOn, R"("yes")", 1, true}}) {
    SCOPED_TRACE(std::string(name) + ": " + sent);
    const Attr document = BuiltIn();
    document["config"]["globals"]["boosters"].AsDic().Set(name, JsonAttrParser::SimpleParse(sent));
    Get<ZelkinConfigDataParserService>().LoadRemote(document);
    // Read twice, because a refusal is logged once and not at every access.
    for (int read = 0; read < 2; ++read) {
      const Attr value = Config().GetBoosterGlobal(name);
      EXPECT_EQ(name == price ? value.ToInt() : value.ToBool(), expected);
    }
    EXPECT_EQ(TakeProblems().size(), isRefused ? 1u : 0u);
  }

  // Lists, the groups of features, and what the built-in document lacks
  const Attr document = BuiltIn(), config = document["config"];
  // A later entry for a key wins, so "soon" would hide the usual number if it were not refused.
  // The key "new" has no built-in value to be measured against and is taken as sent.
  config["globals"]["globals"].AsList().Add(AttrDic{{"key", "bonus_word_unlock_level"}, {"value", "soon"}});
  config["globals"]["globals"].AsList().Add(AttrDic{{"key", "new"}, {"value", "soon"}});
  config["trivia"]["globals"].AsDic().Set("time_left_red_seconds", "soon");
  // A price left out is not the same as a bad one: it is not filled in from the built-in document
  // but reads as 0, with a problem when it is asked for.
  config["globals"]["boosters"].AsDic().Remove(price);
  Get<ZelkinConfigDataParserService>().LoadRemote(document);
  EXPECT_GT(Config().GetGlobal("bonus_word_unlock_level").ToInt(), 0);
  EXPECT_EQ(Config().GetGlobal("new").ToString(), "soon");
  EXPECT_GT(Config().TriviaConfig->TimeLeftRedSeconds, 0);
  EXPECT_EQ(TakeProblems().size(), 2u);
  EXPECT_EQ(Config().GetBoosterGlobal(price).ToInt(), 0);
  EXPECT_EQ(TakeProblems().size(), 1u);
}

TEST_F(GameDataTest, BadRemindersAreLeftOut) {
  // "18:30" becomes 18 + 30/60 = 18.5 as a fixed time, while a plain 90 stays 90 and is not fixed.
  // A type is a name in its exact case or a number. So "c" falls for its type, "d" for its time
  // and the second "a" for its id.
  const Attr config = JsonAttrParser::SimpleParse(R"({"notifications": {
    "globals": {"title": "t", "max_offset_seconds": 60, "total_daily_days": 1, "total_time_to_relax_days": 1,
                "max_hour_to_send": 21, "min_hour_to_send": 9},
    "notification_data": [{"id": "a", "type": "Hint", "time_v2": "18:30"}, {"id": "b", "type": 0, "time_v2": 90},
                          {"id": "c", "type": "hint", "time_v2": 1}, {"id": "d", "type": 1, "time_v2": "noon"},
                          {"id": "a", "type": 0, "time_v2": 1}]}})");
  const auto reminders = NotificationConfigParser::Parse(config);
  std::string rows;
  for (const NotificationData& row : reminders->GetNotificationDatas()) {
    rows += Engine::Format("{0} {1} {2} {3}; ", row.Id, Engine::ToText(row.Type), row.Time, row.FixedTime);
  }
  EXPECT_EQ(rows, "a Hint 18.5 True; b Daily 90 False; ");
  EXPECT_EQ(TakeProblems().size(), 2u);
}

TEST_F(GameDataTest, BadSkinsAreLeftOutAndMissingVanityGlobalsHaveDefaults) {
  // Of the five tiles the first one stays. The others fall for a repeated id, the prefix of a
  // wheel, an unknown unlock type and missing keys, and log three problems in all.
  const auto vanity =
      VanityConfigParser::Parse(JsonAttrParser::SimpleParse(R"({"globals": {"minimum_level": 3}, "tiles": [
    {"id": "tile_a", "name_tid": "first", "unlock_type": "UNLOCK_BY_AD", "unlock_value": 2},
    {"id": "tile_a", "name_tid": "second", "unlock_type": "UnlockByAd", "unlock_value": 2},
    {"id": "wheel_b", "name_tid": "", "unlock_type": "UnlockByAd", "unlock_value": 2},
    {"id": "tile_c", "name_tid": "", "unlock_type": "by luck", "unlock_value": 2}, {"id": "tile_d"}]})"));
  EXPECT_EQ(TakeProblems().size(), 3u);
  ASSERT_EQ(vanity->AllVanityItems.size(), 1u);
  EXPECT_EQ(vanity->Tiles.at("tile_a")->NameTid, "first");
  EXPECT_EQ(vanity->Tiles.at("tile_a")->UnlockType, VanityItem::UnlockTypes::UnlockByAd);
  EXPECT_EQ(vanity->MinLevel(), 3);
  EXPECT_FALSE(vanity->Enabled() || vanity->OpponentDefaultTile());
}

TEST_F(GameDataTest, TheActiveAdsConfigurationFallsBackToTheDefaultOne) {
  LoadMode("CROSSED");
  const VideoAdsConfigCollection ads(JsonAttrParser::SimpleParse(R"({"ads": {
    "globals": [{"key": "forced_config", "value": "gone"}, {"key": "suggested_config", "value": "a"}],
    "default": {"interstitial_videos_enabled": true, "rewarded_videos_enabled": true,
                "interstitial_videos_level_map_forced_levels": [12],
                "interstitial_videos_level_map_frequency_conditions": [
                  {"cooldown": 300, "levels": [1, 10], "frequency": {"a": 2, "b": 4}}, {"levels": [11, 20]}]},
    "a": {"interstitial_videos_min_level": 7}}})"));
  // The forced "gone" has no section, so the suggested "a" is taken, and what "a" leaves out is
  // read from "default".
  const VideoAdsConfig& active = ads.AdsModel();
  EXPECT_EQ(&ads.AdsModel(), &active);
  EXPECT_EQ(TakeProblems().size(), 1u);  // "gone", once
  EXPECT_EQ(active.InterstitialVideoMinLevel, 7);
  EXPECT_TRUE(active.InterstitialVideosEnabled && active.AreInterstitialAdsForcedInLevel(12));
  // This lookup does not reach the true under "default": the key is not in the list of globals, so
  // it reads as false.
  EXPECT_FALSE(active.GetAdsGlobal("rewarded_videos_enabled").ToBool());

  // Level 1 lies in the tier 1 to 10 with the frequencies 2 and 4. The first argument picks one of
  // them, and past the end the last one is kept, so 9 gives 4.
  EXPECT_EQ(active.GetInterstitialShowInterval(0, AdsSource::PushLevelEnd), 2);
  EXPECT_EQ(active.GetInterstitialShowInterval(9, AdsSource::PushLevelEnd), 4);
  EXPECT_EQ(active.GetInterstitialShowInterval(0, AdsSource::PushLevelEndTrivia), 0);
  // Level 20 still belongs to the tier 11 to 20, which names no frequency, so the interval is the
  // default 3. Level 21 is in no tier and gets the default cooldown 240, not the 300 of the first
  // tier.
  Mode().CheatJumpLevel(20);
  EXPECT_EQ(active.GetInterstitialShowInterval(0, AdsSource::PushLevelEnd), 3);
  Mode().CheatJumpLevel(21);
  EXPECT_EQ(active.GetInterstitialVideosMinimumCooldownByLevelTier(AdsSource::PushLevelEnd), 240);
  EXPECT_EQ(TakeProblems().size(), 1u);  // no tier
}

}  // namespace
}  // namespace Zelkin
