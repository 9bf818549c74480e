#include "game/program/game.h"

#include <malloc.h>

#include <algorithm>
#include <future>

#include "engine/device/device.h"
#include "engine/draw/render/view.h"
#include "engine/files/file_writer.h"
#include "engine/frame/clock.h"
#include "engine/frame/loop.h"
#include "engine/input/input.h"
#include "engine/math/random.h"
#include "engine/object/text.h"
#include "engine/scene/scene.h"
#include "engine/types.h"
#include "framework/backend/backend_settings.h"
#include "framework/backend/channel/grpc_connection_manager.h"
#include "framework/core/services/services.h"
#include "framework/types.h"
#include "framework/util/crypto/random_utils.h"
#include "game/program/game_mode_settings.h"
#include "game/program/save_warning.h"
#include "game/types.h"

namespace Zelkin {

/// From CMakeLists.txt. A new version counts as an update for the crash reporter and the rating prompt.
const char* AppVersion();
const char* AppBuild();

namespace {

constexpr const char* kAppIdentifier = "com.veltrane.zelkin";
// Must match the sprite in screens/theme_background. It is prefetched because rasterising it is slow.
constexpr const char* kHomeBackdrop = "landscape/lake";

/// The folder of the saved games is locked while the game runs.
struct DataFolder final : Engine::Object {
  Engine::FolderLock Lock{Engine::Paths::Data()};
};

/// By default the allocator raises these limits to the largest block that was freed, and each drawing thread's arena
/// then holds on to screenfuls of freed pixels.
void ReturnLargeBlocksToTheSystem() {
  constexpr int kMegabyte = 1 << 20;
  ::mallopt(M_MMAP_THRESHOLD, 4 * kMegabyte);
  ::mallopt(M_TRIM_THRESHOLD, kMegabyte);
}

void OpenView(const Options& options) {
  Engine::View& view = Engine::View::Get();
  if (options.Headless) return view.Resize(options.Width, options.Height);
  try {
    view.Open("Zelkin", options.Width, options.Height);
  } catch (const std::runtime_error& error) {
    throw std::runtime_error(Engine::Format("{0}. To run without a window, use --headless.", error.what()));
  }
  view.PrefetchBackdrop(*Engine::Picture::Named(kHomeBackdrop));
  view.SetIcon(*Engine::Picture::Named("window_icon"));
}

}  // namespace

void StartGame(const Options& options) {
  ReturnLargeBlocksToTheSystem();
  Engine::RegisterTypes();
  // The upper floors only list their classes. That goes on while the window opens.
  std::future<void> classes = std::async(std::launch::async, [] {
    Veltrane::RegisterTypes();
    RegisterTypes();
  });
  if (!options.Backend.empty()) classes.wait();  // reading the backend settings looks up installer classes
  if (!options.Data.empty()) Engine::Paths::SetData(options.Data);
  const auto backend = options.Backend.empty() ? nullptr : Veltrane::BackendSettings::Read(options.Backend);
  // So that no login overwrites the local game, and no token reaches another server.
  if (backend) Engine::Paths::SetData(Engine::Paths::Data() / "backends" / backend->FolderName());
  if (Engine::Loop::Current().Part<DataFolder>().Lock.IsHeldElsewhere()) {  // each would overwrite the other's progress
    throw std::runtime_error(Engine::Format("Zelkin is already running on {0}. Close it, or use another --data folder.",
                                            Engine::Paths::Data().string()));
  }
  Engine::Device::Get().AppIdentifier = kAppIdentifier;
  Engine::Device::Get().AppVersion = AppVersion();
  Engine::Device::Get().AppBuild = AppBuild();
  Veltrane::RandomUtils::Init();
  if (options.Seed) {
    Engine::Random::Shared().Seed(*options.Seed);
  } else {
    Engine::Random::ForShow().Seed(static_cast<std::uint32_t>(Veltrane::RandomUtils::GetRandomSeed()));
  }

  OpenView(options);
  classes.get();
  GameModeSettings::Select(options.Mode);
  const auto global = Veltrane::GlobalDependencyConfigurer::Load();
  if (!global || global->Installers.empty() || std::ranges::count(global->Installers, nullptr) > 0) {
    throw std::runtime_error(
        "The game cannot start: installers/GlobalDependencyConfigurer.json, or one that it lists, cannot be read");
  }
  if (backend) backend->ReplaceLocalInstallers(global->Installers);
  if (!options.Touches.empty()) {
    const auto script = Engine::ReadFile(options.Touches);
    if (!script) throw std::invalid_argument("--touches: cannot read " + options.Touches);
    Engine::Input::Get().Play(*script);
  }
  if (!options.Scene.empty()) {
    Engine::Scenes& scenes = Engine::Scenes::Get();
    for (std::size_t later = 1; !scenes.NameOf(later).empty(); ++later) {  // these need what the first one loads
      if (Engine::EqualsIgnoringCase(options.Scene, scenes.NameOf(later)))
        throw std::invalid_argument("--scene: " + options.Scene + " cannot open without the loaded game");
    }
    if (!scenes.Load(options.Scene)) throw std::invalid_argument("--scene: cannot open " + options.Scene);
    return;
  }
  auto& warning = Engine::Loop::Current().Part<SaveWarning>();  // before the first saved file is read
  if (!Engine::Scenes::Get().Load(0)) throw std::runtime_error("The first scene cannot be loaded");
  warning.ListenForLoading();
}

void SettleGame() {
  Veltrane::Services* services = Veltrane::Services::Instance();
  if (auto* backend = services ? services->Resolve<Veltrane::IGRPCConnectionManager>() : nullptr)
    backend->WaitForCalls(std::chrono::seconds(1));
  Engine::FileWriter::Get().Wait();
}

void EndGame() {
  Engine::Loop::Current().Quit();
  Veltrane::Services::ResetStatics();
  Engine::FileWriter::Get().Wait();
}

}  // namespace Zelkin
