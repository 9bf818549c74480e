#pragma once

#include "engine/files/file.h"
#include "engine/program/program.h"
#include "framework/ui/screens/ui_screen_manager_handler.h"
#include "game/program/options.h"

namespace Zelkin {

/// From now on windows of 1080 x 1920 need no display: frames are drawn into them as into real ones.
/// SDL_VIDEODRIVER=x11 makes them real.
void UseUnseenDisplay();
void OpenUnseenWindow();

/// The real game of a new player, in such a window.
class RunningGame {
 public:
  explicit RunningGame(const std::string& mode = Options().Mode, bool showsTutorials = false,
                       void (*beforeStart)() = nullptr);
  ~RunningGame();

  void Step() { Program.Step(1.0 / 60); }

  /// The component of the screen that takes input; null while there is none, or it has none.
  template <class Screen>
  static Screen* Find() {
    const auto* screens = Veltrane::UIScreenManagerHandler::TryResolveUIScreenManager();
    const Veltrane::UIScreen* top = screens && !screens->UpdatingStack() ? screens->CurrentScreen() : nullptr;
    return top && top->InteractionsEnabled() ? top->Host().GetComponent<Screen>() : nullptr;
  }
  template <class Screen>
  Screen& Await() {
    for (int frame = 0; frame < 1000; ++frame, Step()) {
      if (auto* found = Find<Screen>()) return *found;
    }
    throw std::runtime_error("The screen did not come");
  }

  Engine::Program Program;

 private:
  Engine::Path _folder;
};

}  // namespace Zelkin
