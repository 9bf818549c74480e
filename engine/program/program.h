#pragma once

#include <optional>

#include "engine/frame/loop.h"

union SDL_Event;

namespace Engine {

/// The Loop of a program with a window, in real time.
///
///   #include "engine/draw/render/view.h"
///   #include "engine/files/file.h"
///   #include "engine/program/program.h"
///   #include "engine/scene/class_list.h"
///   #include "engine/scene/scene.h"
///   #include "engine/types.h"
///
///   int main() {
///     Engine::Paths::SetContent("/usr/share/pond");
///     Engine::Program program;
///     Engine::RegisterTypes();
///     Engine::ListClasses<Pond>();                   // a component of its own
///     Engine::View::Get().Open("Pond", 1080, 1920);
///     Engine::Scenes::Get().Load("pond");            // scenes/pond.json
///     while (!program.IsQuitting()) program.RunFrame();
///   }
///
/// It quits when the player closes the window, the system asks it to, or the display is lost. While the window is
/// minimised or hidden no frame runs, and the game's time stands still. With held clocks (Clock::Hold in
/// engine/frame/clock.h) it needs no window: then a frame is a sixtieth of a second and follows the last one at once.
class Program : public Loop {
 public:
  Program();

  /// Takes the input, runs a frame, and waits until the next one is due (Time::TargetFrameRate).
  void RunFrame();

  /// Raised when the frames stop because the window is out of sight: one frame after Paused, so that the game could still
  /// save and send. The system may end the program before the window is back; whoever has something on its way waits for
  /// it here.
  Event<> Resting;

 private:
  void ReadEvents();
  void Read(const SDL_Event& event);
  static void SaveWhenDisplayIsLost();

  bool _isAway = false;              // the window is out of sight
  std::optional<double> _lastStart;  // of a frame; null if the time since then does not count
};

}  // namespace Engine
