#include "tests/support/game/game_test.h"

#include "engine/scene/scene.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/services/services.h"
#include "game/program/game.h"

namespace Testing {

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
  _isRunning = true;
  Zelkin::StartGame(Options);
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

bool GameTest::PassUntil(const std::function<bool()>& condition, double limit) {
  for (int frame = 0; frame < limit * 60; ++frame) {
    if (condition()) return true;
    Frames();
  }
  return condition();
}

Engine::SceneObject* GameTest::TryFind(const std::string& path) {
  const std::size_t slash = path.find('/');
  const std::string first = path.substr(0, slash);
  for (Engine::Transform* top : Engine::Scenes::Get().FindComponents<Engine::Transform>()) {
    if (top->Host().Name != first && top->Host().Name != first + "(Clone)") continue;
    if (Engine::Transform* found = slash == std::string::npos ? top : top->Find(path.substr(slash + 1))) {
      return &found->Host();
    }
  }
  return nullptr;
}

}  // namespace Testing
