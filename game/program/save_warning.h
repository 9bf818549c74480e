#pragma once

#include "engine/files/file.h"
#include "engine/object/object.h"

namespace Zelkin {

/// Tells the player, once in a run, that progress is not saved: as soon as the game is loaded, or else when a saved game
/// first cannot be written.
class SaveWarning final : public Engine::Object {
 public:
  SaveWarning();
  void Give();
  /// Call it once the services are there.
  void ListenForLoading();

 private:
  void OnFileFailed(const Engine::Path& file);
  void OnGameWasLoaded();
  void OnGameEnds() { _isLoaded = false; }
  void Show();

  bool _isLoaded = false;  // until then an alert would go with the loading screen
  bool _isGiven = false;
  bool _isShown = false;
};

}  // namespace Zelkin
