#include "engine/files/resources.h"
#include "framework/core/services/installer.h"
#include "game/model/config/theme_config.h"
#include "game/model/config/tile_config.h"
#include "tests/support/game/game_test.h"

namespace Zelkin {
namespace {

using ContentTest = Testing::GameTest;

// A mistake inside a file is a line in the log, which fails the test.
TEST_F(ContentTest, EveryTemplateSceneAndInstallerIsReadWithoutAMistake) {
  Start();
  Engine::Resources& resources = Engine::Resources::Get();
  for (const char* folder : {"templates", "scenes"}) {
    EXPECT_FALSE(resources.List(folder).empty());
    for (const std::string& path : resources.List(folder)) {
      EXPECT_TRUE(path == "scenes/order" || resources.Load<Engine::SceneObject>(path)) << path;
    }
  }
  for (const std::string& path : resources.List("installers")) {
    EXPECT_TRUE(path == "installers/globaldependencyconfigurer" || resources.Load<Veltrane::Installer>(path)) << path;
  }
}

TEST_F(ContentTest, BackgroundsAndTilesAreListedInTheOrderInWhichTheyUnlock) {
  Start();
  const auto themes = Engine::Resources::Get().Load<ThemeCollectionConfigTabular>("gamedata/themes");
  const auto tiles = Engine::Resources::Get().Load<TileRewardCollectionConfig>("gamedata/tiles");
  const auto unlockLevel = [](const auto& row) { return row->Unlock_level; };
  EXPECT_TRUE(std::ranges::is_sorted(themes->ThemeConfigList.Configs(), {}, unlockLevel))
      << "content/gamedata/themes.json";
  EXPECT_TRUE(std::ranges::is_sorted(tiles->TileRewardCollectionConfigTabular.Configs(), {}, unlockLevel))
      << "content/gamedata/tiles.json";
}

}  // namespace
}  // namespace Zelkin
