#pragma once

namespace Veltrane {

class IAppEvents;
class IAppEventsInternal;

class AppEventsExtension {
 public:
  /// Leaves the game. Android moves it to the background, and may refuse; elsewhere it quits after this frame, as if
  /// its window were closed.
  static bool QuitGame(IAppEvents& events);
  /// Raises the quit event and ends the game, on every platform.
  static void KillGame(IAppEventsInternal& events);
};

}  // namespace Veltrane
