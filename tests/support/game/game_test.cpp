/*
 * Runs the real game inside a test and steps it frame by frame. Start builds a new engine loop,
 * starts the game and hooks changes to the configuration onto the event that ends loading;
 * FinishLoading then steps frames until that event. Quit ends the game, and Start, KillAndLoad and
 * the destructor all go through it. The data folder lies inside the test's own folder and outlasts
 * a restart, which lets a test look at what was saved.
 */
#include "tests/support/game/game_test.h"

#include "engine/files/file_writer.h"
#include "engine/files/resources.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/services/services.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "game/model/config/game_config.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/player/game_model.h"
#include "game/program/game.h"
#include "tests/support/framework/screen_test.h"
#include "tests/support/game/fixed_numbers.h"
#include "tests/support/game/program.h"

namespace Testing {

namespace {

constexpr int kBeforeTutorialsStart = 1000;

// Null until the game's data has a configuration; both handlers below then do nothing.
Zelkin::GameConfig* LoadedConfig() {
  const auto* data = Veltrane::Services::Get().Resolve<Zelkin::GameDataProxy>();
  return data ? data->Config() : nullptr;
}

void SwitchTutorialsOff() {
  if (!LoadedConfig()) return;
  for (auto& [name, isOn] : LoadedConfig()->TutorialGlobals) isOn = false;
}

void FixNumbers() {
  if (LoadedConfig()) SetFixedNumbers(*LoadedConfig());
}

}  // namespace

GameTest::GameTest() {
  // The fixed seed and the test's own data folder keep runs independent of each other and of a
  // player's saved game.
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
  // Clearing first destroys the old loop before the new one is built; a plain assignment would
  // have both alive for a moment.
  Loop = nullptr;
  Loop = std::make_unique<Engine::Loop>();
  if (BeforeStart) BeforeStart();
  // Set before the start, so that Quit also ends a game whose start threw halfway.
  _isRunning = true;
  Zelkin::StartGame(Options);
  auto* events = Veltrane::Services::Instance() ? Veltrane::Services::Get().Resolve<Veltrane::IAppEvents>() : nullptr;
  // Added after the start but before any frame is stepped here, so the handlers are in place when
  // loading ends.
  if (events && !ShowsTutorials) events->GameWasLoaded().Add(kBeforeTutorialsStart, &SwitchTutorialsOff);
  if (!events || HasShippedNumbers) return;
  events->GameWasLoaded().Add(kBeforeTutorialsStart, &FixNumbers);
  // The loader copies this very object.
  const auto newPlayer = Engine::Resources::Get().Load<Zelkin::GameModel>("gamedata/game_model");
  if (newPlayer) SetFixedNumbers(*newPlayer);
}

// Works once for each test: a second call would find the files already there and throw.
std::filesystem::path GameTest::CopyContent() {
  std::filesystem::copy(Engine::Paths::Content(), Folder / "content", std::filesystem::copy_options::recursive);
  Engine::Paths::SetContent(Folder / "content");
  return Folder / "content";
}

void GameTest::ReplaceContent(const std::string& file, const std::string& own) {
  namespace fs = std::filesystem;
  // The source path must be worked out first, since CopyContent redirects Paths::Content() to the
  // copy.
  const fs::path source = Engine::Paths::Content().parent_path() / own, content = CopyContent();
  fs::copy(source, content / file, fs::copy_options::overwrite_existing);
  // As the build does, but without a dictionary: the word lists stay as they are.
  const std::string folder = ShellWord(content);
  const std::string make = Engine::Format("{0} {1} {1} /dev/null", Program("content_maker"), folder);
  if (std::system(make.c_str()) != 0) throw std::runtime_error(own + " cannot be made into content");
  fs::remove_all(content / "languages");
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
  // The handler refers to locals of this method, so it is removed before the throw below as well
  // as before a normal return.
  loaded.Remove(onLoaded);
  if (!isInTime) throw std::runtime_error("The game did not finish loading");
}

void GameTest::Quit() {
  // The flag is cleared in the same step, so a second Quit, such as the destructor's, does
  // nothing.
  if (std::exchange(_isRunning, false)) Zelkin::EndGame();
}

void GameTest::CopyData(const std::filesystem::path& to) const {
  // Writes may still be queued; without the wait the copy could miss them.
  Engine::FileWriter::Get().Wait();
  std::filesystem::copy(Options.Data, to, std::filesystem::copy_options::recursive);
}

void GameTest::KillAndLoad() {
  // The copy is made before Quit, which may save more. It then takes the place of the data folder,
  // and the rename frees its name for another kill.
  const std::filesystem::path kept = Folder / "at_the_kill";
  CopyData(kept);
  Quit();
  Loop = nullptr;
  std::filesystem::remove_all(Options.Data);
  std::filesystem::rename(kept, Options.Data);
  Load();
}

bool GameTest::PassUntil(const std::function<bool()>& condition, double limit) {
  // Time is counted in frames at 60 a second: a limit of 5 allows 300 frames. The condition is
  // tested before each and once after the last, so a limit of 0 still tests it once.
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

std::string GameTest::Localized(const std::string& key, std::initializer_list<Engine::FormatValue> values) {
  Veltrane::LocalizeTextKey text(key);
  for (const Engine::FormatValue& value : values) text.AddParamValue(value);
  return text.Localize();
}

void GameTest::ExpectOnlyRefusedBackKeys() {
  for (const std::string& line : TakeProblems()) EXPECT_NE(line.find("BackButton blocked"), line.npos) << line;
}

std::string GameTest::Stack() {
  return DescribeStack();
}

}  // namespace Testing
