#include "game/program/data_folder.h"

#include <unistd.h>

#include <cstdlib>

#include "engine/frame/loop.h"
#include "engine/object/text.h"
#include "framework/util/log/log.h"
#include "game/program/save_warning.h"

namespace Zelkin {

namespace fs = std::filesystem;

namespace {

/// The first place that this account cannot read or replace, as after a backup was restored with sudo; empty if there is
/// none. What was set aside as broken, and the cache, do not matter.
Engine::Path FindClosed(const Engine::Path& folder) {
  std::error_code error;
  if (!fs::is_directory(folder, error) || ::access(folder.c_str(), R_OK | W_OK | X_OK) != 0) return folder;
  for (const auto& entry : fs::directory_iterator(folder, error)) {
    const Engine::Path& path = entry.path();
    if (entry.is_directory(error) && path != Engine::Paths::Cache()) {
      if (Engine::Path closed = FindClosed(path); !closed.empty()) return closed;
    } else if (entry.is_regular_file(error) && path.extension() == ".json" && !Engine::ReadFile(path)) {
      return path;
    }
  }
  return {};
}

/// Copies what can be read. Permissions are not copied: they may be why the original cannot be written.
void CopyFiles(const Engine::Path& from, const Engine::Path& to) {
  std::error_code error;
  for (fs::recursive_directory_iterator entry(from, fs::directory_options::skip_permission_denied, error), end;
       entry != end; entry.increment(error)) {
    const auto content = entry->is_regular_file(error) ? Engine::ReadFile(entry->path()) : std::nullopt;
    if (!content) continue;
    Engine::WriteFile(to / entry->path().lexically_relative(from), *content, Engine::Access::OwnerOnly,
                      Engine::Sync::Later);
  }
}

}  // namespace

DataFolder::DataFolder() {
  if (_lock.IsHeldElsewhere()) {
    throw std::runtime_error(
        Engine::Format("Zelkin is already running on {0}. Close it, or use another --data folder.", _folder.string()));
  }
  const Engine::Path closed = FindClosed(_folder);
  if (closed.empty()) return;
  LogW(Engine::Format("{0} cannot be read and written: the progress of this run will not be saved", closed.string()));
  MoveToStandIn();
  Engine::Loop::Current().Part<SaveWarning>().Give();
}

DataFolder::~DataFolder() {
  if (_standIn.empty()) return;
  Engine::Paths::SetData(_folder);
  std::error_code ignored;
  fs::remove_all(_standIn, ignored);
}

void DataFolder::MoveToStandIn() {
  std::string name = Engine::TemporaryFolder() / "zelkin-XXXXXX";
  if (!::mkdtemp(name.data())) return;  // then every save reports its own failure
  try {
    CopyFiles(_folder, name);
  } catch (const std::exception& error) {  // the disk is full: the game is at least read from where it is
    LogW(error.what());
    std::error_code ignored;
    fs::remove_all(name, ignored);
    return;
  }
  _standIn = name;
  Engine::Paths::SetData(_standIn);
}

}  // namespace Zelkin
