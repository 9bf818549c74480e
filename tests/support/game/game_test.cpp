#include "tests/support/game/game_test.h"

#include "engine/files/file_writer.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/services/services.h"
#include "game/model/config/game_config.h"
#include "game/model/config/game_data_proxy.h"
#include "game/program/game.h"
#include "tests/support/framework/screen_test.h"

namespace Testing {

namespace {

constexpr int kBeforeTutorialsStart = 1000;

void SwitchTutorialsOff() {
  const auto* data = Veltrane::Services::Get().Resolve<Zelkin::GameDataProxy>();
  if (!data || !data->Config()) return;
  for (auto& [name, isOn] : data->Config()->TutorialGlobals) isOn = false;
}

}  // namespace

GameTest::GameTest() {
  Options.Headless = true;
  Options.Width = 270;
  Options.Height = 480;
  Options.Data = Folder / "data";
  Options.Seed = 1;
}

GameTest::~GameTest() {
  Quit();
}

void GameTest::Start() {
  Quit();
  Loop = nullptr;
  Loop = std::make_unique<Engine::Loop>();
  if (BeforeStart) BeforeStart();
  _isRunning = true;
  Zelkin::StartGame(Options);
  auto* events = Veltrane::Services::Instance() ? Veltrane::Services::Get().Resolve<Veltrane::IAppEvents>() : nullptr;
  if (events && !ShowsTutorials) events->GameWasLoaded().Add(kBeforeTutorialsStart, &SwitchTutorialsOff);
}

std::filesystem::path GameTest::CopyContent() {
  std::filesystem::copy(Engine::Paths::Content(), Folder / "content", std::filesystem::copy_options::recursive);
  Engine::Paths::SetContent(Folder / "content");
  return Folder / "content";
}

void GameTest::Load() {
  Start();
  FinishLoading();
}

void GameTest::FinishLoading() {
  auto& loaded = Veltrane::Services::Get().Resolve<Veltrane::IAppEvents>()->GameWasLoaded();
  bool isLoaded = false;
  const Engine::Action onLoaded = [&] { isLoaded = true; };
  loaded.Add(onLoaded);
  const bool isInTime = PassUntil([&] { return isLoaded; }, 5);
  loaded.Remove(onLoaded);
  if (!isInTime) throw std::runtime_error("The game did not finish loading");
}

void GameTest::Quit() {
  if (std::exchange(_isRunning, false)) Zelkin::EndGame();
}

void GameTest::CopyData(const std::filesystem::path& to) const {
  Engine::FileWriter::Get().Wait();
  std::filesystem::copy(Options.Data, to, std::filesystem::copy_options::recursive);
}

void GameTest::KillAndLoad() {
  const std::filesystem::path kept = Folder / "at_the_kill";
  CopyData(kept);
  Quit();
  Loop = nullptr;
  std::filesystem::remove_all(Options.Data);
  std::filesystem::rename(kept, Options.Data);
  Load();
}

bool GameTest::PassUntil(const std::function<bool()>& condition, double limit) {
  for (int frame = 0; frame < limit * 60; ++frame) {
    if (condition()) return true;
    Frames();
  }
  return condition();
}

Engine::SceneObject* GameTest::TryFind(const std::string& path) {
  return FindInScenes(path);
}

void GameTest::Settle() {
  SettleScreens([this] { Frames(); });
}

void GameTest::ExpectOnlyRefusedBackKeys() {
  for (const std::string& line : TakeProblems()) EXPECT_NE(line.find("BackButton blocked"), line.npos) << line;
}

std::string GameTest::Stack() {
  return DescribeStack();
}

}  // namespace Testing
