#pragma once

namespace Veltrane {

class IAppEvents;
class IAppEventsInternal;

class AppEventsExtension {
 public:
  /// The player leaves. Android keeps the game in the background, and may refuse; elsewhere it ends after this frame,
  /// as when its window is closed.
  static bool QuitGame(IAppEvents& events);
  /// Raises the quit event and ends the game, on every platform.
  static void KillGame(IAppEventsInternal& events);
};

}  // namespace Veltrane
