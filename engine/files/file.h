#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

namespace Engine {

using Path = std::filesystem::path;

/// The whole content of a file; none when it is not there or cannot be read.
std::optional<std::string> ReadFile(const Path& path);

/// Who may read a file besides the program.
enum class Access { Everyone, OwnerOnly };

/// Whether a file waits for the disk itself, or for a SyncDisk after many files: one by one these take far longer.
enum class Sync { Now, Later };

/// Replaces a file as one step: written beside, brought to the disk, exchanged. Whatever happens, the file holds either
/// all of the old content or all of the new. Folders on the way are made. Throws std::filesystem::filesystem_error.
void WriteFile(const Path& path, std::string_view content, Access access = Access::Everyone, Sync sync = Sync::Now);
/// True for the name of a temporary file of WriteFile.
bool IsTemporaryName(std::string_view name);
/// Deletes the temporary files that killed writes left in a folder. Those of this process stay.
void RemoveStaleTemporaries(const Path& folder);
/// Brings all that was written to the disk that holds the folder.
void SyncDisk(const Path& folder);

/// A file too dear to lose, such as a saved game: the content before the last one stays beside it, as "name.before".
///
///   const KeptFile file(folder / "game.json");
///   file.Read([&](const std::string& text) { game = Parse(text); });   // throws for what is no game
///   file.Write(game.ToText());
class KeptFile {
 public:
  explicit KeptFile(Path path, Access access = Access::OwnerOnly);

  /// Hands out the content, or the one before when that is missing or `read` throws: then it is logged and set aside as
  /// "name.broken", never overwritten. False when there is none that serves.
  bool Read(const std::function<void(const std::string& content)>& read) const;
  /// Whenever the program is ended, the next Read finds the old content or the new one, whole; also when the disk
  /// refuses, which is thrown as a std::filesystem::filesystem_error.
  void Write(std::string_view content) const;

 private:
  Path Beside(const char* ending) const;
  void PutNextInPlace() const;
  void SetAside(const Path& copy) const;

  Path _path;
  Access _access;
};

/// An advisory lock on a folder, held until this object or the process ends.
class FolderLock {
 public:
  /// Creates the folder if needed.
  explicit FolderLock(const Path& folder);
  FolderLock(const FolderLock&) = delete;
  ~FolderLock();

  /// False also for a folder that cannot be locked at all.
  bool IsHeldElsewhere() const { return _isHeldElsewhere; }

 private:
  int _handle = -1;
  bool _isHeldElsewhere = false;
};

/// True for a relative path that cannot leave its folder: no "..", no empty part, no backslash, no NUL. For every name
/// that comes from outside the program.
bool StaysInside(std::string_view name);

/// Where the program finds and keeps things.
class Paths {
 public:
  static const Path& Content();  // what designers made; read only
  static const Path& Made();     // what the build made to go with it; beside the program
  static const Path& Data();     // saved games and preferences; the owner's alone
  static const Path& Cache();    // may vanish at any time
  static const Path& Temporary();

  static void SetContent(Path path);
  /// Moves saved games, preferences, cache and temporary files to one folder, for tests and `--data`.
  static void SetData(Path path);
};

}  // namespace Engine
