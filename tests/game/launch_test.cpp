#include "engine/files/resources.h"
#include "engine/scene/scene.h"
#include "engine/ui/widgets/button.h"
#include "framework/backend/login/user_service.h"
#include "framework/core/appevents/restarter.h"
#include "framework/core/loading/loading_controller.h"
#include "framework/core/services/services.h"
#include "framework/platform/alert/alert_view.h"
#include "tests/support/game/game_test.h"

namespace Zelkin {
namespace {

namespace fs = std::filesystem;
using Engine::Scenes;
using Veltrane::Services;

struct LaunchTest : Testing::GameTest {
  static std::uint64_t UserId() { return Services::Get().Resolve<Veltrane::IUserService>()->UserId(); }

  /// The first button of the alert that is showing, or null.
  Engine::Button* AlertButton() {
    Engine::SceneObject* alert = TryFind("alert");
    return alert ? alert->GetComponentInChildren<Engine::Button>() : nullptr;
  }
  void AnswerAlert(const std::string& picture) {
    ASSERT_TRUE(PassUntil([&] { return AlertButton(); }, 2));
    Pass(0.5);
    KeepAtAllSizes(picture);
    Tap(Middle(AlertButton()->Host()));
  }
  /// Lets the test damage files of the game.
  Engine::Path CopyContent() {
    fs::copy(Engine::Paths::Content(), Folder / "content", fs::copy_options::recursive);
    Engine::Paths::SetContent(Folder / "content");
    return Folder / "content";
  }
};

TEST_F(LaunchTest, TheBarMovesUntilTheMainSceneTakesOver) {
  Start();
  const Engine::Ref screen = Scenes::Get().FindComponent<Veltrane::LoadingController>();
  Frames();
  EXPECT_EQ(screen->Message(), "logging in...");
  const float early = screen->Progress();
  ASSERT_TRUE(PassUntil([&] { return screen->Message() == "Loading Scenes..."; }, 1));
  EXPECT_GT(screen->Progress(), early);
  FinishLoading();
  EXPECT_FALSE(screen);
  EXPECT_EQ(Scenes::Get().Active().Name, "main");
}

TEST_F(LaunchTest, AMissingSceneCanBeRetriedOnceItIsBack) {
  const Engine::Path scene = CopyContent() / "scenes/main.json";
  fs::rename(scene, Folder / "away");
  Start();
  Frames(15);
  EXPECT_EQ(TakeProblems().size(), 1u);
  fs::rename(Folder / "away", scene);
  AnswerAlert("launch_retry");
  FinishLoading();
  Pass(0.5);
  EXPECT_FALSE(AlertButton());
}

TEST_F(LaunchTest, ADataFolderThatCannotBeWrittenIsReportedOnce) {
  Engine::WriteFile(Folder / "file", "");
  Options.Data = Folder / "file/data";
  Load();
  AnswerAlert("launch_not_saved");
  Services::Get().Resolve<Veltrane::IRestarter>()->RestartGame();
  FinishLoading();
  EXPECT_FALSE(AlertButton());
  Quit();
  EXPECT_EQ(TakeProblems().size(), 1u);
}

}  // namespace
}  // namespace Zelkin
