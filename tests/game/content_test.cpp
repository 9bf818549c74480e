/*
 * Loads the game's content through the resource system so that broken data shows up as a test
 * failure. The first test walks the listed folders, loads what they hold and runs the clips of the
 * timelines found in templates and scenes. The second lays out the English texts and checks their
 * tags and numbered places. The third checks that tile pictures exist and that unlock levels do
 * not fall from one row to the next. Start comes first in all three, before the resources are
 * used.
 */
#include "engine/draw/sprite.h"
#include "engine/draw/text_layout.h"
#include "engine/files/resources.h"
#include "engine/motion/timeline/timeline_director.h"
#include "framework/backend/backend_settings.h"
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
    // A director may have no timeline; it is passed over, since the loop below reads through the
    // pointer.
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
    // An empty listing would let the loop below pass without checking a single file, so the folder
    // must hold something.
    EXPECT_FALSE(resources.List(folder).empty());
    for (const std::string& path : resources.List(folder)) {
      if (path == "scenes/order") continue;
      const auto root = resources.Load<Engine::SceneObject>(path);
      EXPECT_TRUE(root) << path;
      // EXPECT_TRUE does not stop the test, so a failed load still gets here and must not be
      // dereferenced.
      if (root) ShowTimelines(*root);
    }
  }
  for (const char* folder : {"audio_events", "gamedata", "settings/modes", "timelines", "tutorials"}) {
    EXPECT_FALSE(resources.List(folder).empty());
    for (const std::string& path : resources.List(folder)) EXPECT_TRUE(resources.Load<Engine::Asset>(path)) << path;
  }
  for (const std::string& path : resources.List("settings")) {
    const Engine::Path file = resources.FileOf(path, Engine::Type::Of<Engine::Asset>());
    if (path.starts_with("settings/backend_") && !file.empty()) {
      EXPECT_NO_THROW(Veltrane::BackendSettings::Read(file));
    }
  }
  for (const std::string& path : resources.List("installers")) {
    EXPECT_TRUE(path == "installers/globaldependencyconfigurer" || resources.Load<Veltrane::Installer>(path)) << path;
  }
}

// The player reads a tag with a slip as it stands, and a place without a value too.
TEST_F(ContentTest, EveryTextHasSoundTagsAndAPlaceForEachValue) {
  Start();
  Engine::TextLayout layout;
  Engine::TextStyle style;
  style.Sprites = Engine::Resources::Get().Load<Engine::Atlas>("icons");
  for (const std::string& path : Engine::Resources::Get().List("texts/en")) {
    const Json texts = Json::Parse(Engine::Resources::Get().Load<Engine::TextAsset>(path)->Text);
    for (const auto& [key, value] : *texts.Get<Json::Members>()) {
      const std::string& text = *value.Get<std::string>();
      const std::string place = Engine::Format("content/{0}.json, line {1}: ", path, value.Line);
      layout.Set(text, style, {});
      EXPECT_FALSE(layout.HasBadTag()) << place << "a tag is unknown, not closed or not opened, or names no icon";
      // The closing brace is left out of the search, so that a place with a format, such as
      // {0:0.00}, is found as well as a plain {0}.
      const auto has = [&](int index) { return text.find("{" + std::to_string(index)) != text.npos; };
      for (int index = 0; index < 9; ++index) {
        // Places must be numbered from 0 without a gap. For "{0} of {2}" the check fails at index
        // 1: {2} is there and {1} is not. A text without places passes.
        EXPECT_TRUE(has(index) || !has(index + 1))
            << place << "{" << index + 1 << "} is there without {" << index << "}";
      }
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
  // Compared through this projection, rows with equal levels count as sorted: 1, 5, 5, 9 passes
  // and 1, 9, 5 does not.
  const auto unlockLevel = [](const auto& row) { return row->Unlock_level; };
  EXPECT_TRUE(std::ranges::is_sorted(themes->ThemeConfigList.Configs(), {}, unlockLevel))
      << "content/gamedata/themes.json";
  EXPECT_TRUE(std::ranges::is_sorted(tiles->TileRewardCollectionConfigTabular.Configs(), {}, unlockLevel))
      << "content/gamedata/tiles.json";
}

}  // namespace
}  // namespace Zelkin
