#pragma once

#include <string>

#include "engine/object/callback.h"

namespace Veltrane {

/// The game's folders, cached by Init on the main thread so that any thread may read them. Before Init they throw.
class PathsManager {
 public:
  static void Init();
  /// Runs the action at once, or during Init if that has not run yet.
  static void CallOnLoaded(Engine::Action action);

  static const std::string& DataPath();               // the program's own files
  static const std::string& AppPersistentDataPath();  // persistent data
  static const std::string& StreamingAssetsPath();    // files that ship with the game, read only
  static const std::string& TemporaryDataPath();      // not purged: holds downloads worth keeping

  static std::string Combine(const std::string& path1, const std::string& path2);
};

}  // namespace Veltrane
