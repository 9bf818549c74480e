/*
 * Checks that the names in the tutorial files, such as text keys, object paths, screens and other
 * tutorials, lead to something in the game. The checker loads the templates once; Check then walks
 * the JSON and hands each string to Exists with the field that it stands under. The game is loaded
 * first, because the lookups use its services and texts. A broken sample at the end proves that
 * mistakes are found and reported with their lines.
 */
#include "engine/files/resources.h"
#include "engine/object/json.h"
#include "engine/scene/scene_object.h"
#include "framework/core/services/services.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "framework/tutorial/tutorial_config.h"
#include "game/model/config/game_config.h"
#include "game/model/config/game_data_proxy.h"
#include "tests/support/game/game_test.h"

namespace Zelkin {
namespace {

using Engine::Json;

/// Finds the names in a tutorial's file that lead nowhere. Unknown classes and fields are found when it is read.
class TutorialChecker {
 public:
  TutorialChecker() {
    for (const std::string& path : Engine::Resources::Get().List("templates")) {
      // A template that does not load is left out, so names that occur only in it are reported as
      // unknown.
      if (auto root = Engine::Resources::Get().Load<Engine::SceneObject>(path)) _templates.push_back(std::move(root));
    }
  }

  /// A line for each mistake.
  std::string Check(const std::string& file, const Json& json, const std::string& field = {}) const {
    // Members pass on their own name as the field, while list items keep the field of their list,
    // so each string in an array is checked like a single value.
    std::string mistakes;
    if (const auto* members = json.Get<Json::Members>()) {
      for (const auto& [name, value] : *members) mistakes += Check(file, value, name);
    } else if (const auto* items = json.Get<Json::List>()) {
      for (const Json& item : *items) mistakes += Check(file, item, field);
    } else if (const auto* text = json.Get<std::string>(); text && !Exists(field, *text)) {
      mistakes = Engine::Format("{0}, line {1}: unknown {2} {3}\n", file, json.Line, field, *text);
    } else if (json.IsNull() && field == "components") {
      mistakes = Engine::Format("{0}, line {1}: an empty place\n", file, json.Line);
    }
    return mistakes;
  }

 private:
  bool Exists(const std::string& field, const std::string& name) const {
    // The question mark is the fallback, so getting it back means that the key has no text.
    if (field == "key" || field == "buttonKey") return Veltrane::LocalizeTextKey(name, "?").Localize() != "?";
    if (field == "otherTutorial") return Veltrane::ITutorialConfigReference(name).Get() != nullptr;
    if (field == "globalKey") {
      return Veltrane::Services::Get().Resolve<GameDataProxy>()->Config()->TutorialGlobals.contains(name);
    }
    // Part of a name is enough and case does not count: "level" would match a root called
    // LevelEnd.
    if (field == "screen") {
      return std::ranges::any_of(_templates, [&](auto& root) {
        return Engine::ToLower(root->Name).find(Engine::ToLower(name)) != std::string::npos;
      });
    }
    // Strings under other fields are not names to look up and pass as they are.
    if (field != "objectName" && field != "anchorObject") return true;
    // A path may begin at any transform of any template, not only at a root.
    for (const auto& root : _templates) {
      for (const auto* transform : root->GetComponentsInChildren<Engine::Transform>(true)) {
        if (transform->Find(name)) return true;
      }
    }
    return false;
  }

  std::vector<std::shared_ptr<Engine::SceneObject>> _templates;
};

using TutorialContentTest = Testing::GameTest;

TEST_F(TutorialContentTest, EveryNameInATutorialLeadsSomewhere) {
  Load();
  const TutorialChecker checker;
  for (const std::string& path : Engine::Resources::Get().List("tutorials")) {
    const std::string text = Engine::Resources::Get().Load<Engine::TextAsset>(path)->Text;
    EXPECT_EQ(checker.Check("content/" + path + ".json", Json::Parse(text)), "");
  }

  const char* broken = R"({ "components": [ null,
    { "text": { "key": "no_text" }, "objectName": "Boosts/Nothing" },
    { "otherTutorial": "None" } ] })";
  EXPECT_EQ(checker.Check("broken", Json::Parse(broken)),
            "broken, line 1: an empty place\n"
            "broken, line 2: unknown key no_text\n"
            "broken, line 2: unknown objectName Boosts/Nothing\n"
            "broken, line 3: unknown otherTutorial None\n");
  TakeProblems();  // the missing text
}

}  // namespace
}  // namespace Zelkin
