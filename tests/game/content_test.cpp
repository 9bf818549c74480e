#include <map>
#include <regex>
#include <set>

#include "engine/draw/sprite.h"
#include "engine/files/resources.h"
#include "engine/motion/timeline/timeline_director.h"
#include "framework/core/services/installer.h"
#include "framework/economy/currency/currency_config.h"
#include "game/model/config/theme_config.h"
#include "game/model/config/tile_config.h"
#include "game/model/tables/game_mode_data.h"
#include "tests/support/game/game_test.h"

namespace Zelkin {
namespace {

using ContentTest = Testing::GameTest;
using Engine::Json;

/// Each clip looks for the objects and fields that it names.
void ShowTimelines(Engine::SceneObject& root) {
  for (const auto* director : root.GetComponentsInChildren<Engine::TimelineDirector>(true)) {
    if (!director->Timeline()) continue;
    for (const auto& track : director->Timeline()->OutputTracks()) {
      for (const auto& clip : track->Clips) {
        track->Run(director->Host(), {clip.Start, std::numeric_limits<float>::infinity(), track->End()});
      }
    }
  }
}

// A mistake inside a file is a line in the log, which fails the test.
TEST_F(ContentTest, EveryTemplateSceneAndInstallerIsReadWithoutAMistake) {
  Start();
  Engine::Resources& resources = Engine::Resources::Get();
  for (const char* folder : {"templates", "scenes"}) {
    EXPECT_FALSE(resources.List(folder).empty());
    for (const std::string& path : resources.List(folder)) {
      if (path == "scenes/order") continue;
      const auto root = resources.Load<Engine::SceneObject>(path);
      EXPECT_TRUE(root) << path;
      if (root) ShowTimelines(*root);
    }
  }
  for (const char* folder : {"audio_events", "gamedata", "settings/modes", "timelines", "tutorials"}) {
    EXPECT_FALSE(resources.List(folder).empty());
    for (const std::string& path : resources.List(folder)) EXPECT_TRUE(resources.Load<Engine::Asset>(path)) << path;
  }
  for (const std::string& path : resources.List("installers")) {
    EXPECT_TRUE(path == "installers/globaldependencyconfigurer" || resources.Load<Veltrane::Installer>(path)) << path;
  }
}

void Refuse(const std::string& file, int line, const std::string& what) {
  ADD_FAILURE() << "content/" << file << ", line " << line << ": " << what;
}

/// Names that stand in the content, such as "gold", "pie_plum" or "boost_hint_price", and where. No texts for players, and
/// no values of enumerations outside config/, which their readers check.
struct NamesInContent {
  using Place = std::pair<std::string, int>;  // a file and a line
  std::map<std::string, Place> Keys, Values;
  std::set<std::string> Defined;
  std::map<std::string, Json> Rows;  // the first value by file and key

  void Collect(const Json& json, const std::string& file, const std::string& key) {
    if (const auto* members = json.Get<Json::Members>()) {
      for (const auto& [name, value] : *members) {
        CheckMember(json, name, value, file, key);
        Add(Keys, name, file, value.Line);
        Collect(value, file, name);
      }
    } else if (const auto* items = json.Get<Json::List>()) {
      for (const Json& item : *items) Collect(item, file, key);
    } else if (const auto* text = json.Get<std::string>()) {
      static const std::set<std::string> definingKeys{"id",        "_id", "_identifier", "name",
                                                      "projectId", "Id",  "Tile_bundle"};
      if (definingKeys.contains(key) && file != "gamedata/new_player.json") {  // whose ids are those of currencies
        Defined.insert(*text);
      } else {
        Add(Values, *text, file, json.Line);
      }
    }
  }

  void CheckMember(const Json& object, const std::string& name, const Json& value, const std::string& file,
                   const std::string& key) {
    if (const int last = object.Find(name)->Line; object.Find(name) != &value) {
      Refuse(file, value.Line, Engine::Format("\"{0}\" is there again in line {1}, which alone counts", name, last));
    }
    if ((key == "reward" || key == "Currency") && !Veltrane::CurrencyReference(name).Get()) {
      Refuse(file, value.Line, name + " is no currency of content/gamedata/economy.json");
    }
    if (!file.starts_with("config/")) return;  // which has no types, but a key means the same in each row
    const Json& other = Rows.try_emplace(file + name, value).first->second;
    const auto shape = [](const Json& json) { return json.Get<Json::List>() ? 1 : json.Get<Json::Members>() ? 2 : 0; };
    if (shape(value) == shape(other)) return;
    Refuse(file, value.Line,
           Engine::Format("\"{0}\" is {1}, but {2} in line {3}", name, value.KindName(), other.KindName(), other.Line));
  }

  static void Add(std::map<std::string, Place>& names, const std::string& text, const std::string& file, int line) {
    static const std::regex name("#.*|[a-z][\\w/-]*|\\w+_\\w*[a-z][\\w/-]*"), number("-?[\\d.:]+");
    const bool isName = file.starts_with("config/") ? !std::regex_match(text, number) : std::regex_match(text, name);
    if (isName) names.try_emplace(text, file, line);
  }
};

/// What the code and the files call by name.
std::set<std::string> KnownNames() {
  std::set<std::string> known;
  for (const Engine::Type* type : Engine::Type::All()) {
    for (const auto& value : type->Enumerators) known.insert({std::string(value.Name), Engine::ToLower(value.Name)});
  }
  const Engine::Path content = Engine::Paths::Content();
  for (const char* floor : {"engine", "framework", "game"}) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(content.parent_path() / floor)) {
      if (!entry.is_regular_file()) continue;
      const std::string code = Engine::ReadFile(entry.path()).value();
      for (const std::string_view line : Engine::Split(code, '\n')) {
        const std::vector<std::string_view> parts = Engine::Split(line, '"');
        for (std::size_t at = 1; at < parts.size(); at += 2) {  // those in quotes
          known.emplace(parts[at]);
          if (parts[at].find("{0}") == std::string_view::npos) continue;
          for (const auto& mode : Engine::Type::Of<GameMode>().Enumerators) {
            const std::string key = Engine::Format(parts[at], mode.Name, Engine::ToText(ThemeMode::PALLOMAR));
            known.insert({key, Engine::ToLower(key)});
          }
        }
      }
    }
  }
  for (const Engine::Path& folder : {content, Engine::Paths::Made()}) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
      std::string path = "/" + entry.path().lexically_relative(folder).replace_extension().string();
      for (std::size_t slash = 0; slash != std::string::npos;
           slash = path.find('/')) {  // most types have a home folder
        path.erase(0, slash + 1);
        known.insert(path);
      }
    }
  }
  return known;
}

// Whoever mistypes a name gets a default, a hole or nothing in its place.
TEST_F(ContentTest, EveryNameIsKnownToTheCodeOrToAnotherFile) {
  Load();  // which describes the enumerations
  Engine::Color color;
  ASSERT_FALSE(Engine::ParseColor("no_color", color)) << "content/settings/palette.json is missing or broken";
  NamesInContent names;
  const Engine::Path content = Engine::Paths::Content();
  for (const auto& entry : std::filesystem::recursive_directory_iterator(content)) {
    const std::string file = entry.path().lexically_relative(content).string();
    if (!file.ends_with(".json") || (file.starts_with("levels/") && file != "levels/trivia.json")) continue;
    names.Collect(Json::Parse(Engine::ReadFile(entry.path()).value()), file, "");
  }
  const std::set<std::string> known = KnownNames();
  const auto expect = [&](const auto& some, const auto& others) {
    for (const auto& [name, place] : some) {
      if (known.contains(name) || names.Defined.contains(name) || others.contains(name)) continue;
      if (!Engine::ParseColor(name, color)) Refuse(place.first, place.second, name + " is known nowhere else");
    }
  };
  expect(names.Keys, names.Values);
  expect(names.Values, names.Keys);
}

/// The words that players find in a file of levels, and where. Those of letter wheels without clues are checked with them.
void CollectAnswers(const Json& json, const std::string& key, std::map<std::string, int>& answers) {
  if (const auto* members = json.Get<Json::Members>()) {
    for (const auto& [name, value] : *members) {
      if (key == "clues") answers.emplace(name, value.Line);
      if (name != "grid" || !json.Find("letters")) CollectAnswers(value, name, answers);
    }
  } else if (const auto* items = json.Get<Json::List>()) {
    std::vector<std::string> columns;
    for (const Json& item : *items) {
      CollectAnswers(item, key, answers);
      if (key != "grid") continue;
      const std::string& row = *item.Get<std::string>();
      columns.resize(row.size());
      for (std::size_t at = 0; at < row.size(); ++at) columns[at] += row[at];
    }
    for (Json down : columns) {
      down.Line = json.Line;
      CollectAnswers(down, key, answers);
    }
  } else if (const auto* text = json.Get<std::string>(); text && (key == "words" || key == "answer" || key == "grid")) {
    for (const std::string_view word : Engine::Split(*text, '.')) answers.emplace(word, json.Line);
  }
}

// Nobody finds a word that its author misspelled.
TEST_F(ContentTest, EveryAnswerIsInADictionary) {
  const std::string others = Engine::ReadFile(Engine::Paths::Content() / "words/en/spelling.txt").value();
  const std::string words = Engine::ToLower(Engine::ReadFile(ZELKIN_DICTIONARY).value() + others);
  std::set<std::string_view> known{""};
  for (const std::string_view word : Engine::Split(words, '\n')) known.insert(Engine::Trim(word));
  for (const auto& entry : std::filesystem::directory_iterator(Engine::Paths::Content() / "levels")) {
    if (entry.path().extension() != ".json") continue;
    std::map<std::string, int> answers;
    CollectAnswers(Json::Parse(Engine::ReadFile(entry.path()).value()), "", answers);
    for (const auto& [word, line] : answers) {
      if (word.size() == 1 || known.contains(Engine::ToLower(word))) continue;
      Refuse("levels/" + entry.path().filename().string(), line,
             word + " is in no dictionary. If it is spelled right, add it to content/words/en/spelling.txt");
    }
  }
}

// A tag with a slip is shown as it stands, and an unknown icon leaves a hole.
TEST_F(ContentTest, EveryTagInATextIsKnownAndClosed) {
  std::string icons;
  for (const std::string& path : Engine::Resources::Get().List("pictures/icons")) {
    icons += "|" + Engine::Path(path).filename().string();
  }
  const std::regex tag("</?[a-z]"),
      known("<(b|i|color|size)(=[^>]+)?>[^<]*</\\1>|<br>|<sprite=\\d( tint=1)?>|<sprite name=\"(" + icons.substr(1) +
            ")\">");
  for (const auto& entry : std::filesystem::directory_iterator(Engine::Paths::Content() / "texts/en")) {
    const Json texts = Json::Parse(Engine::ReadFile(entry.path()).value());
    for (const auto& [key, text] : *texts.Get<Json::Members>()) {
      std::string rest = *text.Get<std::string>();
      for (std::string outer; outer != rest;) rest = std::regex_replace(outer = rest, known, "");
      if (std::regex_search(rest, tag))
        Refuse("texts/en/" + entry.path().filename().string(), text.Line, "an unknown or open tag: " + rest);
    }
  }
}

TEST_F(ContentTest, BackgroundsAndTilesAreListedInTheOrderInWhichTheyUnlock) {
  Start();
  const auto themes = Engine::Resources::Get().Load<ThemeCollectionConfigTabular>("gamedata/themes");
  const auto tiles = Engine::Resources::Get().Load<TileRewardCollectionConfig>("gamedata/tiles");
  for (const auto& skin : tiles->TileRewardCollectionConfigTabular.Configs()) {
    for (const std::string& face :
         {skin->QuarrickTileSelected(), skin->QuarrickTileOnHold(), skin->QuarrickTileEmpty(),
          skin->QuarrickTileUnselected(), skin->QuarrickTileWrong(), skin->QuarrickTileHinted()}) {
      EXPECT_TRUE(Engine::Resources::Get().Load<Engine::Sprite>("tiles/" + face)) << "content/pictures/tiles/" + face;
    }
  }
  const auto unlockLevel = [](const auto& row) { return row->Unlock_level; };
  EXPECT_TRUE(std::ranges::is_sorted(themes->ThemeConfigList.Configs(), {}, unlockLevel))
      << "content/gamedata/themes.json";
  EXPECT_TRUE(std::ranges::is_sorted(tiles->TileRewardCollectionConfigTabular.Configs(), {}, unlockLevel))
      << "content/gamedata/tiles.json";
}

}  // namespace
}  // namespace Zelkin
