#include "engine/files/resources.h"
#include "framework/core/services/installer.h"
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

}  // namespace
}  // namespace Zelkin
