#pragma once

#include "engine/files/file.h"
#include "engine/object/object.h"

namespace Zelkin {

/// Tells the player, once in a run, that progress is not saved: when a file that holds it first cannot be read or written,
/// but not before the game is loaded.
class SaveWarning final : public Engine::Object {
 public:
  SaveWarning();
  /// Call it once the services are there.
  void ListenForLoading();

 private:
  void OnFileFailed(const Engine::Path& file);
  void OnGameWasLoaded();
  void OnGameEnds() { _isLoaded = false; }
  void Show();

  bool _isLoaded = false;  // until then an alert would go with the loading screen
  bool _isDue = false;
  bool _isShown = false;
};

}  // namespace Zelkin
