/*
 * Replaces files in one step, reads them back, and works out the folders that a program uses.
 * Writes go through Replace, which fills a temporary file and renames it over the target;
 * WriteFile first decides which path a link stands for. KeptFile builds on this: Read tries the
 * file, then its .before copy, and remembers in `_known` what served, which a later Write stores
 * as the next .before. The folders are computed at first use and kept in one static object, which
 * Paths reads and its setters change.
 */
#include "engine/files/file.h"

#include <fcntl.h>
#include <pwd.h>
#include <stdio.h>
#include <stdlib.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>

#include "engine/files/descriptor.h"
#include "engine/object/console.h"
#include "engine/object/text.h"

namespace Engine {

namespace {

[[noreturn]] void Fail(const char* what, const Path& path) {
  // errno is read here, so nothing that could change it may run between the failed call and Fail.
  throw std::filesystem::filesystem_error(what, path, std::error_code(errno, std::generic_category()));
}

Descriptor Open(const Path& path, int flags, mode_t mode = 0) {
  Descriptor file(path, flags, mode);
  if (!file.IsOpen()) Fail("cannot open", path);
  return file;
}

void WriteAll(int handle, std::string_view content, const Path& path) {
  // write may take less than it is given: of 10000 bytes it may take 4096, and the next round
  // offers the other 5904. After EINTR nothing was taken, and the same bytes go again.
  while (!content.empty()) {
    const ssize_t written = ::write(handle, content.data(), content.size());
    if (written < 0 && errno == EINTR) continue;
    if (written < 0) Fail("cannot write", path);
    content.remove_prefix(static_cast<std::size_t>(written));
  }
}

// A rename changes the folder and not the file, so the new name is sure to outlast a power failure
// only once the folder itself is synced.
void SyncNames(const Path& folder) {
  const Descriptor names(folder, O_RDONLY | O_DIRECTORY);
  ::fsync(names);  // some file systems and folders refuse; the files themselves are safe
}

/// The absolute path that the environment names; null if there is none.
const char* FolderFrom(const char* variable) {
  const char* folder = ::getenv(variable);
  return folder && *folder == '/' ? folder : nullptr;
}

Path HomeFolder() {
  if (const char* home = FolderFrom("HOME")) return home;
  const passwd* user = ::getpwuid(::getuid());
  return user ? user->pw_dir : "/tmp";
}

Path ProgramFile() {
  std::error_code error;
  std::string file = std::filesystem::read_symlink("/proc/self/exe", error);
  // The system appends this when a build replaces the program that runs.
  constexpr std::string_view kReplaced = " (deleted)";
  if (file.ends_with(kReplaced)) file.resize(file.size() - kReplaced.size());
  return file;
}

Path UserFolder(const char* variable, const char* belowHome) {
  const char* base = FolderFrom(variable);
  // For /usr/bin/tool without the variable this gives .local/share/tool or .cache/tool below the
  // home folder.
  return (base ? Path(base) : HomeFolder() / belowHome) / ProgramFile().filename();
}

/// An installed program has all content in one folder, bin/../share/<name>/content. One that was built has a folder of its
/// own beside it, whatever was installed nearby, and `beside` is relative to it.
Path ContentFolder(const char* beside) {
  const Path program = ProgramFile(), folder = program.parent_path();
  // For /usr/bin/tool this is /usr/share/tool/content. A content folder right beside the program
  // marks a build and rules the installed one out.
  const Path installed = folder.parent_path() / "share" / program.filename() / "content";
  std::error_code error;
  const bool isInstalled =
      std::filesystem::is_directory(installed, error) && !std::filesystem::is_directory(folder / "content", error);
  return isInstalled ? installed : (folder / beside).lexically_normal();
}

struct Places {
  Path Content = ContentFolder(CHECKOUT "/content");
  Path Made = ContentFolder("content");
  Path Data = UserFolder("XDG_DATA_HOME", ".local/share");
  Path Cache = UserFolder("XDG_CACHE_HOME", ".cache");
};
// Filled at the first call, so later changes to the environment have no effect. The setters assign
// without a lock and belong before other threads read the paths.
Places& Current() {
  static Places places;
  return places;
}

/// The process id in a temporary file's name, ".<name>.<process>.<count>.new"; nullopt for other files.
std::optional<int> WriterOf(std::string_view name) {
  // ".game.json.4711.0.new" splits into "", "game", "json", "4711", "0" and "new". Counting from
  // the end finds the process even when the file's name has dots; the shortest name that fits has
  // five pieces.
  const auto pieces = Split(name, '.');
  const std::size_t count = pieces.size();
  if (count < 5 || !pieces[0].empty() || pieces[count - 1] != "new") return std::nullopt;
  return ParseNumber<unsigned>(pieces[count - 2]) ? ParseNumber<int>(pieces[count - 3]) : std::nullopt;
}

// The temporary file lies in the target's folder because rename is atomic only within one file
// system. The sync comes before the rename: otherwise a power failure could leave the new name on
// content that never reached the disk. Process id and counter keep parallel writers apart.
void Replace(const Path& path, std::string_view content, Access access, Sync sync) {
  static std::atomic<unsigned> count = 0;
  const bool closed = access == Access::OwnerOnly;
  const Path folder = path.has_parent_path() ? path.parent_path() : Path(".");
  if (!std::filesystem::exists(folder)) {
    std::filesystem::create_directories(folder);
    // Closes the innermost folder, and only when it was made here; an existing one keeps its mode.
    if (closed) ::chmod(folder.c_str(), 0700);
  }
  const Path beside = folder / Format(".{0}.{1}.{2}.new", path.filename().string(), ::getpid(), count++);
  try {
    const Descriptor file = Open(beside, O_WRONLY | O_CREAT | O_TRUNC, closed ? 0600 : 0644);
    WriteAll(file, content, path);
    if (sync == Sync::Now && ::fsync(file) != 0) Fail("cannot write", path);
    if (::rename(beside.c_str(), path.c_str()) != 0) Fail("cannot replace", path);
  } catch (...) {
    ::unlink(beside.c_str());
    throw;
  }
  if (sync == Sync::Now) SyncNames(folder);
}

}  // namespace

std::optional<std::string> ReadFile(const Path& path) {
  const Descriptor file(path, O_RDONLY);
  if (!file.IsOpen()) return std::nullopt;
  // One spare byte, so that reading the end needs no resize. Pipes and /proc files report no size and grow it.
  std::string content(file.Size() + 1, '\0');
  for (std::size_t filled = 0;;) {
    // A /proc file that reports size 0 starts with 1 byte and grows to 4098 once that is full. A
    // file of 10 bytes fits into its 11, and the second read finds the end.
    if (filled == content.size()) content.resize(2 * filled + 4096);
    const ssize_t count = ::read(file, &content[filled], content.size() - filled);
    if (count < 0 && errno != EINTR) return std::nullopt;  // also for a folder
    if (count > 0) filled += static_cast<std::size_t>(count);
    if (count != 0) continue;
    content.resize(filled);
    return content;
  }
}

// Keeps a missing file apart from an unreadable one: the first gives nullopt, the second throws,
// so KeptFile does not take a file that it cannot read for none and write over it.
std::optional<std::string> ReadIfThere(const Path& path) {
  if (!std::filesystem::exists(path)) return std::nullopt;
  auto content = ReadFile(path);
  if (!content) Fail("cannot read", path);
  return content;
}

void WriteFile(const Path& path, std::string_view content, Access access, Sync sync) {
  std::error_code unreachable;
  const bool isDevice = std::filesystem::is_other(path, unreachable);  // root could replace /dev/null
  // is_other follows links, so a link to a device is itself replaced and the device stays. Other
  // links are kept, and the file they lead to is replaced.
  if (isDevice || !std::filesystem::is_symlink(path, unreachable)) return Replace(path, content, access, sync);
  try {
    Replace(std::filesystem::canonical(path), content, access, sync);
  } catch (const std::filesystem::filesystem_error& failure) {
    // Reached when the link leads nowhere or the target's folder takes no new file. The link gives
    // way so that the content is still saved.
    Replace(path, content, access, sync);
    Console::Warning(Format("{0} was a link and is a file of its own now: {1}", path.string(), failure.what()));
  }
}

bool IsTemporaryName(std::string_view name) {
  return WriterOf(name).has_value();
}

// Without `sharedFile` the folder counts as this program's own, and temporaries of other processes
// go at any age. With it, others may be writing there: only temporaries of that file go, and only
// after an hour without a change.
void RemoveStaleTemporaries(const Path& folder, std::string_view sharedFile) {
  const auto latest = std::filesystem::file_time_type::clock::now() - std::chrono::hours(1);
  const std::string ours = Format(".{0}.", sharedFile);
  std::error_code error;
  for (const auto& entry : std::filesystem::directory_iterator(folder, error)) {
    const std::string name = entry.path().filename().string();
    if (!sharedFile.empty() && (!name.starts_with(ours) || entry.last_write_time(error) > latest)) continue;
    const auto writer = WriterOf(name);
    if (writer && *writer != ::getpid()) std::filesystem::remove(entry, error);
  }
}

FolderLock::FolderLock(const Path& folder) {
  std::error_code error;
  if (std::filesystem::create_directories(folder, error)) ::chmod(folder.c_str(), 0700);
  // Without O_CLOEXEC a program started from here would inherit the handle and could hold the lock
  // after this one ends.
  _handle = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  // flock belongs to this opening of the folder, so a second FolderLock in the same process is
  // refused too. LOCK_NB makes it fail at once instead of waiting.
  _isHeldElsewhere = _handle >= 0 && ::flock(_handle, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

FolderLock::~FolderLock() {
  if (_handle >= 0) ::close(_handle);
}

void SyncDisk(const Path& folder) {
  if (::syncfs(Open(folder, O_RDONLY | O_DIRECTORY)) != 0) Fail("cannot write", folder);
}

KeptFile::KeptFile(Path path, Access access) : _path(std::move(path)), _access(access) {}

Path KeptFile::Beside(const char* ending) const {
  return _path.string() + ending;
}

bool KeptFile::Read(const std::function<void(const std::string&)>& read) {
  RemoveStaleTemporaries(_path.parent_path());
  std::error_code unreachable;
  if (std::filesystem::is_symlink(_path, unreachable)) {
    const Path target = std::filesystem::canonical(_path, unreachable);
    // WriteFile puts its temporaries beside the file that a link leads to, in a folder that others
    // may use.
    RemoveStaleTemporaries(target.parent_path(), target.filename().string());
  }
  for (const Path& copy : {_path, Beside(".before")}) {
    // Throws for a copy that cannot be read instead of falling back, since it may be good and
    // newer than .before.
    const auto content = ReadIfThere(copy);
    if (!content) continue;
    try {
      read(*content);
      // Set only after `read` has accepted the content, so that damaged content is not passed on
      // to .before.
      _known = *content;
      return true;
    } catch (const std::exception& failure) {
      SetAside(copy, *content, failure.what());
    }
  }
  return false;
}

void KeptFile::SetAside(const Path& copy, const std::string& content, const char* reason) const {
  std::error_code error;
  const bool isLink = std::filesystem::is_symlink(copy, error);
  Path aside = Beside(".broken");
  // Tries .broken, .broken2, .broken3 and so on until a name is free, so what was set aside
  // earlier stays.
  for (int count = 2; std::filesystem::exists(aside, error); ++count) {
    // A copy is found again until better content takes its place. A link is none: it may lead to the damaged file.
    if (isLink && !std::filesystem::is_symlink(aside, error) && ReadFile(aside) == content) return;
    aside = Beside(".broken") += ToText(count);
  }
  Console::Error(Format("{0} is of no use and was set aside: {1}", copy.string(), reason));
  try {
    // Renaming a link would move the link and not the damaged content, so the content is copied
    // and the link stays for the next write.
    isLink ? WriteFile(aside, content, _access) : std::filesystem::rename(copy, aside);
  } catch (const std::filesystem::filesystem_error& failure) {
    Console::Error(Format("{0} could not be set aside: {1}", copy.string(), failure.code().message()));
  }
}

void KeptFile::Write(const std::string& content, const Comparison& isBetter) {
  const auto found = ReadIfThere(_path);
  // The comparison is needed only when the file holds neither what this object last read or wrote
  // nor the new content: something else changed it, it is missing, or it was not read yet.
  if (isBetter && found != _known && found != content) {
    // On a tie the file's own content stays, while .before stays only if it is strictly better.
    bool stays = false;
    KeptFile(*this).Read([&](const std::string& there) {  // a copy: what it reads is not taken over
      // A missing or damaged file is written again, unless its previous version is better.
      stays = there == found ? !isBetter(content, there) : isBetter(there, content);
    });
    // `_known` is left as it was, so the next Write compares again.
    if (stays) return;
  }
  if (found != content) Put(content, _known);
  _known = content;  // also where the file held it already
}

void KeptFile::Replace(const std::string& content) {
  ReadIfThere(_path);  // throws for one that cannot be read
  // Both copies get the new content, so that no earlier version comes back through Read.
  Put(content, content);
  _known = content;
}

void KeptFile::Put(const std::string& content, const std::string& former) const {
  const Path before = Beside(".before");
  const bool mayReplace = !std::filesystem::exists(before) || ReadFile(before);  // what cannot be read may be good
  // Synced later, since a power failure spares the file itself.
  if (!former.empty() && mayReplace) WriteFile(before, former, _access, Sync::Later);
  WriteFile(_path, content, _access);
}

bool StaysInside(std::string_view name) {
  if (name.empty() || name.find('\\') != std::string_view::npos || name.find('\0') != std::string_view::npos)
    return false;
  // An absolute name such as "/etc/x" fails here, since Split gives an empty part before the first
  // slash.
  for (const std::string_view part : Split(name, '/')) {
    if (part.empty() || part == "." || part == "..") return false;
  }
  return true;
}

const Path& Paths::Content() {
  return Current().Content;
}
const Path& Paths::Made() {
  return Current().Made;
}
const Path& Paths::Data() {
  return Current().Data;
}
const Path& Paths::Cache() {
  return Current().Cache;
}
void Paths::SetContent(Path path) {
  Current().Content = std::move(path);
}
void Paths::SetData(const Path& path) {
  // Made absolute now, so that a later change of the working directory does not move the folder.
  Current().Data = std::filesystem::absolute(path);
  Current().Cache = Current().Data / "cache";
}

}  // namespace Engine
