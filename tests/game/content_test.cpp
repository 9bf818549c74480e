#include <regex>

#include "engine/draw/sprite.h"
#include "engine/files/resources.h"
#include "engine/motion/timeline/timeline_director.h"
#include "framework/core/services/installer.h"
#include "game/model/config/theme_config.h"
#include "game/model/config/tile_config.h"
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

// A tag with a slip is shown as it stands, and an unknown icon leaves a hole.
TEST_F(ContentTest, EveryTagInATextIsKnownAndClosed) {
  std::string icons;
  for (const std::string& path : Engine::Resources::Get().List("pictures/icons")) {
    icons += "|" + Engine::Path(path).filename().string();
  }
  const std::regex tag("</?[a-z]"),
      known("<(b|i|color|size)(=[^>]+)?>[^<]*</\\1>|<br>|<sprite=\\d( tint=1)?>|<sprite name=\"(" + icons.substr(1) +
            ")\">");
  for (const std::string& path : Engine::Resources::Get().List("texts/en")) {
    const Json texts = Json::Parse(Engine::Resources::Get().Load<Engine::TextAsset>(path)->Text);
    for (const auto& [key, text] : *texts.Get<Json::Members>()) {
      std::string rest = *text.Get<std::string>();
      for (std::string outer; outer != rest;) rest = std::regex_replace(outer = rest, known, "");
      EXPECT_FALSE(std::regex_search(rest, tag))
          << "content/" << path << ".json, line " << text.Line << ": an unknown or open tag";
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
