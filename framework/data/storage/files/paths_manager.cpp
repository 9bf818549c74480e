/*
 * Caches the engine's folders as strings in one function-local static, which Init fills and the
 * getters read through a check that throws before Init. Actions registered too early wait in the
 * same static, and Init runs them at its end.
 */
#include "framework/data/storage/files/paths_manager.h"

#include <stdexcept>
#include <vector>

#include "engine/files/file.h"

namespace Veltrane {

namespace {

struct Folders {
  bool IsInit = false;
  std::string Data, Persistent, Streaming;
  std::vector<Engine::Action> Loaded;
};
Folders& Current() {
  static Folders folders;
  return folders;
}

const std::string& Known(const std::string& path) {
  if (!Current().IsInit) throw std::logic_error("Uninitialized PathsManager");
  return path;
}

}  // namespace

void PathsManager::Init() {
  Folders& folders = Current();
  folders.Data = Engine::Paths::Made().string();
  folders.Persistent = Engine::Paths::Data().string();
  folders.Streaming = Engine::Paths::Content().string();
  // Set before the loop, so that the waiting actions can already read the paths, and a
  // CallOnLoaded made from one of them runs at once.
  folders.IsInit = true;
  // The exchange empties the list before the first action runs, so a second Init does not repeat
  // them.
  for (const Engine::Action& action : std::exchange(folders.Loaded, {})) action();
}

void PathsManager::CallOnLoaded(Engine::Action action) {
  if (Current().IsInit) {
    action();
  } else {
    Current().Loaded.push_back(std::move(action));
  }
}

const std::string& PathsManager::DataPath() {
  return Known(Current().Data);
}
const std::string& PathsManager::AppPersistentDataPath() {
  return Known(Current().Persistent);
}
const std::string& PathsManager::StreamingAssetsPath() {
  return Known(Current().Streaming);
}
const std::string& PathsManager::TemporaryDataPath() {
  return AppPersistentDataPath();
}

std::string PathsManager::Combine(const std::string& path1, const std::string& path2) {
  return (Engine::Path(path1) / path2).string();
}

}  // namespace Veltrane
