/*
 * Replaces a group of files by staging them in a side folder. Replace writes and flushes the new
 * files there, then renames the folder, which is the point of no return. Finish then moves its
 * top-level entries into place, either at once or on a later call after an interruption.
 */
#include "framework/data/storage/files/file_set.h"

#include <set>

namespace Veltrane {

namespace fs = std::filesystem;

namespace {
constexpr const char* kUnfinished = ".saving";
constexpr const char* kComplete = ".saved";  // renaming kUnfinished to this commits the new files
}  // namespace

void FileSet::Replace(const Files& files) const {
  // A leftover committed folder would make the comparison below see a mix of old and new files,
  // and would block the rename.
  Finish();
  if (Holds(files)) return;
  const fs::path fresh = _folder / kUnfinished;
  fs::remove_all(fresh);
  try {
    for (const auto& [path, content] : files) {
      if (path.ends_with('/')) {
        fs::create_directories(fresh / path);
      } else {
        Engine::WriteFile(fresh / path, content, Engine::Access::OwnerOnly, Engine::Sync::Later);
      }
    }
    Engine::SyncDisk(_folder);
    fs::rename(fresh, _folder / kComplete);
  } catch (...) {
    std::error_code ignored;
    fs::remove_all(fresh, ignored);  // the disk may be full
    throw;
  }
  Finish();
}

void FileSet::Finish() const {
  const fs::path complete = _folder / kComplete;
  if (!fs::exists(complete)) return;
  // Listed up front because the loop moves entries out of this folder. After an interruption just
  // the unmoved ones remain, so it can be repeated.
  const std::vector<fs::path> parts{fs::directory_iterator(complete), {}};
  for (const fs::path& part : parts) {
    const fs::path place = _folder / part.filename();
    fs::remove_all(place);
    fs::rename(part, place);
  }
  fs::remove(complete);
}

bool FileSet::Holds(const Files& files) const {
  std::set<fs::path> parts;
  std::size_t expected = 0, count = 0;
  for (const auto& [path, content] : files) {
    parts.insert(_folder / *fs::path(path).begin());
    if (path.ends_with('/')) continue;
    if (Engine::ReadFile(_folder / path) != content) return false;
    ++expected;
  }
  for (const fs::path& part : parts) {
    // A missing folder counts here too: an absent "config/" adds 1 where 0 files are expected, so
    // it gets created.
    if (!fs::is_directory(part))
      ++count;
    else {
      for (const auto& entry : fs::recursive_directory_iterator(part)) count += !entry.is_directory();
    }
  }
  return count == expected;
}

}  // namespace Veltrane
