#include <map>
#include <regex>
#include <set>

#include "engine/files/file.h"
#include "framework/economy/currency/currency_config.h"
#include "game/model/tables/game_mode_data.h"
#include "tests/support/game/game_test.h"

namespace Zelkin {
namespace {

using Engine::Json;

/// Whoever mistypes a name in the content gives the player a default, a hole or nothing. So each name, such as "gold",
/// "pie_plum" or "boost_hint_price", must be known to the code, to a file or to other content.
class ContentNamesTest : public Testing::GameTest {
 protected:
  using Path = Engine::Path;
  struct Place {
    std::string File;
    int Line;
  };
  using Names = std::map<std::string, Place>;

  /// What stands under these is a name for others to use.
  static inline const std::set<std::string> kDefiningKeys{"id",        "_id", "_identifier", "name",
                                                          "projectId", "Id",  "Tile_bundle"};
  /// What stands under these may be anything: texts for players, and the steps of an ad's frequency.
  static inline const std::set<std::string> kFreeKeys{"text", "Title", "Name", "_name", "BadgeText", "frequency"};

  static std::vector<Path> FilesIn(const Path& folder) {
    std::vector<Path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
      const Path& file = entry.path();
      if (entry.is_regular_file() && !Engine::IsHiddenName(file.filename().string())) files.push_back(file);
    }
    return files;
  }

  static void Refuse(const Place& place, const std::string& what) {
    ADD_FAILURE() << "content/" << place.File << ", line " << place.Line << ": " << what;
  }

  void Collect(const Json& json, const std::string& file, const std::string& key) {
    if (const auto* members = json.Get<Json::Members>()) {
      for (const auto& [name, value] : *members) {
        const Place place{file, value.Line};
        if (json.Find(name) != &value) Refuse(place, name + " is there again below, and that one counts");
        if ((key == "reward" || key == "Currency") && !Veltrane::CurrencyReference(name).Get()) {
          Refuse(place, name + " is no currency of gamedata/economy.json");
        }
        if (!kFreeKeys.contains(key)) Add(Keys, name, place);
        Collect(value, file, name);
      }
    } else if (const auto* items = json.Get<Json::List>()) {
      for (const Json& item : *items) Collect(item, file, key);
    } else if (const auto* text = json.Get<std::string>()) {
      // Words, texts, hosts and accounts; whatever else these files name is checked where they are read.
      static const std::regex kFreeFiles("(levels|texts|settings|environment)/.*");
      if (kDefiningKeys.contains(key) && file != "gamedata/new_player.json") {  // whose ids are those of currencies
        Known.insert(*text);
      } else if (!kFreeKeys.contains(key) && !std::regex_match(file, kFreeFiles)) {
        Add(Values, *text, {file, json.Line});
      }
    }
  }

  /// Leaves out texts for players, and values of enumerations where their reader checks them: config/ has no such readers.
  static void Add(Names& names, const std::string& text, const Place& place) {
    static const std::regex kName("#.*|[a-z][\\w/-]*|\\w+_\\w*[a-z][\\w/-]*"), kNumber("-?[\\d.:]+");
    const bool isInConfig = place.File.starts_with("config/");
    if (isInConfig ? !std::regex_match(text, kNumber) : std::regex_match(text, kName)) names.try_emplace(text, place);
  }

  /// All quoted texts. In keys of the configuration, {0} stands for a mode and {1} for a theme.
  void LearnFromCode(const Path& folder) {
    for (const Path& file : FilesIn(folder)) {
      const std::string code = Engine::ReadFile(file).value();
      for (const std::string_view line : Engine::Split(code, '\n')) {
        const std::vector<std::string_view> parts = Engine::Split(line, '"');
        for (std::size_t at = 1; at < parts.size(); at += 2) {
          Known.emplace(parts[at]);
          if (parts[at].find("{0}") == std::string_view::npos) continue;
          for (const auto& mode : Engine::Type::Of<GameMode>().Enumerators) {
            const std::string key = Engine::Format(parts[at], mode.Name, Engine::ToText(ThemeMode::PALLOMAR));
            Known.insert({key, Engine::ToLower(key)});
          }
        }
      }
    }
  }

  /// Their paths without extension, from each folder on: most types have a home folder.
  void LearnFromFiles(const Path& folder) {
    for (const Path& file : FilesIn(folder)) {
      std::string path = file.lexically_relative(folder).replace_extension();
      Known.insert(path);
      for (auto slash = path.find('/'); slash != path.npos; slash = path.find('/')) {
        path.erase(0, slash + 1);
        Known.insert(path);
      }
    }
  }

  void Expect(const Names& names, const Names& others) {
    for (const auto& [name, place] : names) {
      Engine::Color color;
      if (!Known.contains(name) && !others.contains(name) && !Engine::ParseColor(name, color)) {
        Refuse(place, name + " is known nowhere else. If it may be anything, add its key to kFreeKeys");
      }
    }
  }

  Names Keys, Values;
  std::set<std::string> Known;
};

TEST_F(ContentNamesTest, EachIsKnownToTheCodeToAFileOrToOtherContent) {
  Load();  // which describes the enumerations
  for (const Engine::Type* type : Engine::Type::All()) {
    for (const auto& value : type->Enumerators) Known.insert({std::string(value.Name), Engine::ToLower(value.Name)});
  }
  const Path content = Engine::Paths::Content();
  for (const char* floor : {"engine", "framework", "game"}) LearnFromCode(content.parent_path() / floor);
  LearnFromFiles(content);
  LearnFromFiles(Engine::Paths::Made());

  for (const Path& file : FilesIn(content)) {
    if (file.extension() != ".json") continue;
    Collect(Json::Parse(Engine::ReadFile(file).value()), file.lexically_relative(content), "");
  }
  Engine::Color color;
  ASSERT_FALSE(Engine::ParseColor("no_color", color)) << "content/settings/palette.json is missing or broken";
  Expect(Keys, Values);
  Expect(Values, Keys);
}

}  // namespace
}  // namespace Zelkin
