#pragma once

#include <cstdint>
#include <exception>
#include <functional>
#include <istream>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "engine/files/file.h"
#include "engine/object/ordered_map.h"

namespace Engine {
class WebRequest;
}

namespace Veltrane {

/// A path that is invalid for the operation. Disk errors are std::filesystem::filesystem_error instead.
class IOException : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// File access by path, or read-only by URL: a path containing "://" is fetched synchronously, and a failure throws
/// IOException.
///
///   const std::string path = FileUtils::Combine(PathsManager::StreamingAssetsPath(), "levels.json");
///   const std::string levels = FileUtils::ReadAllText(path);
///
/// Files are replaced atomically.
class FileUtils {
 public:
  static bool IsUrl(std::string_view path) { return path.find("://") != std::string_view::npos; }

  // By URL
  /// Returns the finished request, even if it failed. Times out after DownloadSeconds.
  static std::shared_ptr<Engine::WebRequest> Download(const std::string& path);
  static constexpr int DownloadSeconds = 30;
  static bool OpenPath(const std::string& path);
  static std::string ReadBytes(const std::string& path);
  /// Trims byte-order marks and zero-width spaces.
  static std::string ReadText(const std::string& path);
  static std::unique_ptr<std::istream> ReadStream(const std::string& path);

  // By URL or path
  static bool ExistsFile(const std::string& path);
  static bool ExistsDirectory(const std::string& path);
  static std::string ReadAllBytes(const std::string& path);
  /// As UTF-8, unless a byte-order mark says otherwise.
  static std::string ReadAllText(const std::string& path);
  static std::unique_ptr<std::istream> ReadFileStream(const std::string& path);
  static std::string Combine(const std::string& basePath, const std::string& relPath);
  /// 0 for a URL.
  static std::int64_t FileSize(const std::string& path);
  /// True if two consecutive zero bytes start within the first 511 bytes.
  static bool IsBinary(const std::string& path);

  // By path
  static bool IsWritable(const std::string& path);
  static void CheckWritablePath(const std::string& path);
  static void CheckLocalPath(const std::string& path);
  static void CreateDirectory(const std::string& path);
  static void CreateFile(const std::string& path, bool overwrite);
  static void WriteAllBytes(const std::string& path, std::string_view bytes,
                            Engine::Access access = Engine::Access::Everyone);
  static void WriteAllText(const std::string& path, std::string_view text,
                           Engine::Access access = Engine::Access::Everyone) {
    WriteAllBytes(path, text, access);
  }
  /// Returns false if the target exists and `overwrite` is off.
  static bool CopyFile(const std::string& from, const std::string& to, bool overwrite);
  /// These return false if there is nothing to delete.
  static bool DeleteFile(const std::string& path);
  static bool DeleteDirectory(const std::string& path);
  /// The files directly in a folder, sorted. An unreadable folder is logged and gives an empty list.
  static std::vector<std::string> GetFilesInDirectory(const std::string& path);
  static bool IsDirectoryEmpty(const std::string& path);
  static void CatchException(std::exception_ptr exception);

  // Path strings
  /// Relative to the folder of `fromPath`. Returns `toPath` unchanged if scheme or host differ.
  static std::string MakeRelativePath(const std::string& fromPath, const std::string& toPath);
  /// Strips trailing separators.
  static std::string CleanPath(std::string_view path);
  /// Appends the file name if the path is a folder or ends with a separator.
  static std::string SetDefaultFileName(const std::string& path, const std::string& filename);

  // Bulk operations: a source is a file, a folder (recursively), or a pattern such as "levels/*.json".
  // "**" searches subfolders too.
  static bool GlobMatch(std::string_view pattern, std::string_view value);
  static bool IsWildcard(std::string_view path);
  /// The folder before the pattern's first wildcard.
  static std::string GetWildcardBasePath(std::string_view path);

  /// `dirOut` receives the base folder of the search, with a trailing separator.
  static std::vector<std::string> Find(const std::string& src, std::string& dirOut);
  static std::vector<std::string> Find(const std::string& src);

  /// Selects files by source and destination path.
  using OperationFilter = std::function<bool(const std::string& src, const std::string& dst)>;
  using Pairs = Engine::OrderedMap<std::string, std::string>;
  static void Copy(const std::string& src, const std::string& dst, const OperationFilter& each = {});
  /// The files that differ, by source path; CompareSource leaves out those that only the destination has.
  static Pairs Compare(const std::string& src, const std::string& dst) { return Compare(src, dst, true, &Differ); }
  static Pairs CompareSource(const std::string& src, const std::string& dst) {
    return Compare(src, dst, false, &Differ);
  }
  static Pairs Compare(const std::string& src, const std::string& dst, const OperationFilter& op) {
    return Compare(src, dst, true, op);
  }
  static Pairs CompareSource(const std::string& src, const std::string& dst, const OperationFilter& op) {
    return Compare(src, dst, false, op);
  }
  static Pairs Compare(const std::string& src, const std::string& dst, bool checkDst, const OperationFilter& op);
  /// True if the contents are equal, or neither file exists.
  static bool CompareFiles(const std::string& path1, const std::string& path2);

  /// Maps regular expressions to replacement strings.
  using Replacements = Engine::OrderedMap<std::string, std::string>;
  /// Recursively renames files and folders that match a pattern. A folder that `filter` rejects is skipped with its
  /// contents.
  static void ReplaceFileNames(const std::string& path, const std::string& pattern, const Replacements& repls,
                               const OperationFilter& filter = {});
  static void ReplaceTextInFile(const std::string& path, const Replacements& repls);

 private:
  static bool Differ(const std::string& one, const std::string& other) { return !CompareFiles(one, other); }
};

}  // namespace Veltrane
