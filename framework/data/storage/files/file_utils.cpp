/*
 * Reads, writes and inspects files by path, with URLs accepted by the same reading calls. An
 * argument containing "://" goes to a blocking web request, and others go to the file system. A
 * failed fetch throws an IOException, while a failed local read throws a filesystem_error that
 * tells a missing file from an unreadable one. File writes end in WriteAllBytes, which refuses
 * URLs and read-only targets.
 */
#include "framework/data/storage/files/file_utils.h"

#include <algorithm>
#include <fstream>
#include <sstream>

#include "engine/files/web_request.h"
#include "engine/object/text.h"
#include "framework/data/storage/files/paths_manager.h"
#include "framework/util/log/debug_utils.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace fs = std::filesystem;

namespace {

constexpr char kSeparator = '/';

[[noreturn]] void FailToRead(const std::string& path) {
  const auto reason = fs::exists(path) ? std::errc::io_error : std::errc::no_such_file_or_directory;
  throw fs::filesystem_error("cannot read", path, std::make_error_code(reason));
}

std::shared_ptr<Engine::WebRequest> Fetch(const std::string& path) {
  auto request = FileUtils::Download(path);
  if (request->Error().empty()) return request;
  throw IOException(Engine::Format("Could not read {0}: {1}", path, request->Error()));
}

/// A URL's scheme and host, its path, and its query with the fragment. A local path is all path.
struct Place {
  std::string Origin, Path, Rest;
  explicit Place(const std::string& path) : Path(path) {
    if (!FileUtils::IsUrl(path)) return;
    const std::size_t host = std::min(path.find_first_of("/?#", path.find("://") + 3), path.size());
    const std::size_t end = std::min(path.find_first_of("?#", host), path.size());
    Origin = path.substr(0, host);
    Path = host == end ? "/" : path.substr(host, end - host);
    Rest = path.substr(end);
  }
  bool IsLocal() const { return Origin.empty() || Engine::EqualsIgnoringCase(Origin, "file://"); }
};

}  // namespace

std::shared_ptr<Engine::WebRequest> FileUtils::Download(const std::string& path) {
  auto request = std::make_shared<Engine::WebRequest>(path);
  request->SetTimeout(DownloadSeconds);
  request->Send();
  request->Wait();
  return request;
}

bool FileUtils::OpenPath(const std::string& path) {
  return Download(path)->Error().empty();
}
std::string FileUtils::ReadBytes(const std::string& path) {
  return Fetch(path)->Bytes();
}

std::string FileUtils::ReadText(const std::string& path) {
  const std::string received = Fetch(path)->Text();
  std::string_view text = received;
  // Repeats until a pass removes nothing, because the marks can be mixed: with a zero-width space
  // before a byte-order mark, the first pass strips the space and the second the mark.
  for (bool isTrimmed = true; isTrimmed;) {
    isTrimmed = false;
    for (const std::string_view space : {"\uFEFF", "\u200B"}) {
      if (text.starts_with(space)) text.remove_prefix(space.size()), isTrimmed = true;
      if (text.ends_with(space)) text.remove_suffix(space.size()), isTrimmed = true;
    }
  }
  return std::string(text);
}

std::unique_ptr<std::istream> FileUtils::ReadStream(const std::string& path) {
  return std::make_unique<std::istringstream>(ReadBytes(path));
}

bool FileUtils::ExistsFile(const std::string& path) {
  // With an error code, an unreachable path counts as missing instead of throwing. A URL is tested
  // by fetching it, which can block until the download times out.
  std::error_code unreachable;
  return IsUrl(path) ? OpenPath(path) : fs::exists(path, unreachable) && !fs::is_directory(path, unreachable);
}
bool FileUtils::ExistsDirectory(const std::string& path) {
  std::error_code unreachable;
  return IsUrl(path) ? OpenPath(path) : fs::is_directory(path, unreachable);
}

std::string FileUtils::ReadAllBytes(const std::string& path) {
  if (IsUrl(path)) return ReadBytes(path);
  if (auto content = Engine::ReadFile(path)) return std::move(*content);
  FailToRead(path);
}

std::string FileUtils::ReadAllText(const std::string& path) {
  return IsUrl(path) ? ReadText(path) : Engine::DecodeText(ReadAllBytes(path));
}

std::unique_ptr<std::istream> FileUtils::ReadFileStream(const std::string& path) {
  if (IsUrl(path)) return ReadStream(path);
  auto stream = std::make_unique<std::ifstream>(path, std::ios::binary);
  // On some platforms a folder opens as a stream and fails at the first read, so it is refused
  // here.
  if (!*stream || fs::is_directory(path)) FailToRead(path);
  return stream;
}

std::string FileUtils::Combine(const std::string& basePath, const std::string& relPath) {
  if (!IsUrl(basePath)) return PathsManager::Combine(basePath, relPath);
  const std::size_t end = std::min(relPath.find_first_of("?#"), relPath.size());
  // The query and fragment are cut off first, so that "://" or ".." inside them isn't taken for
  // part of the path.
  const std::string path = relPath.substr(0, end);
  std::string url = relPath;
  if (path.starts_with("//")) {
    url = basePath.substr(0, basePath.find("//")) + relPath;
  } else if (path.empty()) {
    // A new query replaces the old query and fragment, whereas a new fragment or an empty
    // reference keeps the query.
    url = basePath.substr(0, basePath.find_first_of(relPath.starts_with('?') ? "?#" : "#")) + relPath;
  } else if (!IsUrl(path)) {
    const Place base(basePath);
    const fs::path whole = fs::path(base.Path).parent_path() / path;
    url = base.Origin + whole.lexically_normal().string() + relPath.substr(end);
  }
  return Engine::WebRequest::Escape(url);
}

std::int64_t FileUtils::FileSize(const std::string& path) {
  return IsUrl(path) ? 0 : static_cast<std::int64_t>(fs::file_size(path));
}

bool FileUtils::IsBinary(const std::string& path) {
  // The length is given because a view made from the literal alone would stop at its first zero,
  // come out empty and match every file. Single zeros, as between the Latin letters of UTF-16
  // text, don't count.
  return ReadAllBytes(path).substr(0, 512).find(std::string_view("\0\0", 2)) != std::string::npos;
}

bool FileUtils::IsWritable(const std::string& path) {
  constexpr auto kWriters = fs::perms::owner_write | fs::perms::group_write | fs::perms::others_write;
  // A file that doesn't exist yet counts as writable. For an existing one, a write bit for owner,
  // group or others is enough.
  return !IsUrl(path) && (!ExistsFile(path) || (fs::status(path).permissions() & kWriters) != fs::perms::none);
}

void FileUtils::CheckWritablePath(const std::string& path) {
  if (!IsWritable(path)) throw IOException("Path needs to be writable.");
}
void FileUtils::CheckLocalPath(const std::string& path) {
  if (IsUrl(path)) throw IOException("Path needs to be local.");
}

void FileUtils::CreateDirectory(const std::string& path) {
  CheckLocalPath(path);
  if (!path.empty()) fs::create_directories(path);
}

void FileUtils::CreateFile(const std::string& path, bool overwrite) {
  if (!overwrite && ExistsFile(path)) throw IOException("File already exists.");
  WriteAllBytes(path, "");
}

void FileUtils::WriteAllBytes(const std::string& path, std::string_view bytes, Engine::Access access) {
  CheckWritablePath(path);
  Engine::WriteFile(path, bytes, access);
}

bool FileUtils::CopyFile(const std::string& from, const std::string& to, bool overwrite) {
  if (!overwrite && ExistsFile(to)) return false;
  // WriteAllBytes checks this again, but checking first spares reading the source, which may be a
  // download, when the target is refused.
  CheckWritablePath(to);
  WriteAllBytes(to, ReadAllBytes(from));
  return true;
}

bool FileUtils::DeleteFile(const std::string& path) {
  // ExistsFile excludes folders, which matters because fs::remove would also delete an empty one.
  return !IsUrl(path) && ExistsFile(path) && fs::remove(path);
}
bool FileUtils::DeleteDirectory(const std::string& path) {
  return !IsUrl(path) && ExistsDirectory(path) && fs::remove_all(path) > 0;
}

std::vector<std::string> FileUtils::GetFilesInDirectory(const std::string& path) {
  CheckLocalPath(path);
  std::vector<std::string> files;
  try {
    for (const auto& entry : fs::directory_iterator(fs::absolute(path))) {
      if (!entry.is_directory()) files.push_back(entry.path().string());
    }
    std::sort(files.begin(), files.end());
  } catch (const fs::filesystem_error&) {
    CatchException(std::current_exception());
    // A listing that fails midway is dropped whole, so no partial list is returned.
    files.clear();
  }
  return files;
}

bool FileUtils::IsDirectoryEmpty(const std::string& path) {
  return fs::is_directory(path) && fs::is_empty(path);
}
void FileUtils::CatchException(std::exception_ptr exception) {
  LogX(std::move(exception));
  DebugUtils::Stop();
}

std::string FileUtils::MakeRelativePath(const std::string& fromPath, const std::string& toPath) {
  if (fromPath.empty()) throw std::invalid_argument("fromPath");
  if (toPath.empty()) throw std::invalid_argument("toPath");
  const Place from(fromPath), to(toPath);
  const bool isSameHost = from.IsLocal() ? to.IsLocal() : Engine::EqualsIgnoringCase(from.Origin, to.Origin);
  if (!isSameHost) return toPath;
  // From "/a/b.json", "/a/c/d.json" becomes "c/d.json" and "/x.json" becomes "../x.json".
  const std::string way = fs::path(to.Path).lexically_relative(fs::path(from.Path).parent_path()).string();
  return IsUrl(toPath) ? Engine::UnescapeUrl(way + to.Rest) : way;
}

std::string FileUtils::CleanPath(std::string_view path) {
  // "a/b//" becomes "a/b". When there are only separators, or nothing, the search returns npos,
  // and adding 1 wraps it to 0, which gives an empty string.
  return std::string(path.substr(0, path.find_last_not_of(kSeparator) + 1));
}

std::string FileUtils::SetDefaultFileName(const std::string& path, const std::string& filename) {
  return path.ends_with(kSeparator) || fs::is_directory(path) ? Combine(path, filename) : path;
}

}  // namespace Veltrane
