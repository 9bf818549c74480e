/*
 * Starts the real game for a benchmark and ends it again, in a window that needs no display and
 * with a data folder of its own. The environment is set first, then the hook runs, then the game
 * starts, so the hook can prepare what the start will find.
 */
#include "bench/running_game.h"

#include <malloc.h>
#include <unistd.h>

#include "engine/draw/render/view.h"
#include "framework/core/appevents/app_events.h"
#include "framework/core/services/services.h"
#include "game/model/config/game_data_proxy.h"
#include "game/program/game.h"

namespace Zelkin {

namespace {
constexpr int kWidth = 1080, kHeight = 1920;
}

// The last argument decides about overwriting: a driver chosen outside is kept, while the bounds
// are replaced in any case. They must hold the window's 1920 rows.
void UseUnseenDisplay() {
  ::setenv("SDL_VIDEODRIVER", "dummy", 0);
  ::setenv("SDL_DISPLAY_USABLE_BOUNDS", "0,0,2000,2000", 1);
}

void OpenUnseenWindow() {
  UseUnseenDisplay();
  Engine::View::Get().Open("Zelkin", kWidth, kHeight);
}

RunningGame::RunningGame(const std::string& mode, bool showsTutorials, void (*beforeStart)())
    : _folder(std::filesystem::temp_directory_path() / Engine::Format("zelkin-bench-{0}", getpid())) {
  ::malloc_trim(0);  // what earlier benchmarks freed is not this game's memory
  Options options;
  options.Mode = mode;
  options.Width = kWidth;
  options.Height = kHeight;
  options.Data = _folder;
  options.Seed = 1;
  UseUnseenDisplay();
  if (beforeStart) beforeStart();
  StartGame(options);
  if (Engine::View::Get().Height() != kHeight) throw std::runtime_error("The window is too small");
  if (showsTutorials) return;
  Veltrane::Services::Get().Resolve<Veltrane::IAppEvents>()->GameWasLoaded().Add(1000, [] {
    // Bound by reference, so the switches change in the config itself.
    for (auto& [name, isOn] : Veltrane::Services::Get().Resolve<GameDataProxy>()->Config()->TutorialGlobals) {
      isOn = false;
    }
  });
}

RunningGame::~RunningGame() {
  // The game ends first, so that it is done with the folder before that is deleted.
  EndGame();
  std::filesystem::remove_all(_folder);
}

}  // namespace Zelkin
