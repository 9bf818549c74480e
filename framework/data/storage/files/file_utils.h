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

/// A path that cannot serve for what it is asked. What the disk itself refuses is a std::filesystem::filesystem_error.
class IOException : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

/// Files by path, or by URL where they are only read: whatever holds "://" is fetched while the caller waits, and fails
/// as an IOException.
///
///   const std::string path = FileUtils::Combine(PathsManager::StreamingAssetsPath(), "levels.json");
///   const std::string levels = FileUtils::ReadAllText(path);
///
/// Files are replaced whole or not at all.
class FileUtils {
 public:
  static bool IsUrl(std::string_view path) { return path.find("://") != std::string_view::npos; }

  // By URL
  /// The finished request, failed ones too. No request takes longer than DownloadSeconds.
  static std::shared_ptr<Engine::WebRequest> Download(const std::string& path);
  static constexpr int DownloadSeconds = 30;
  static bool OpenPath(const std::string& path);
  static std::string ReadBytes(const std::string& path);
  /// Without byte-order marks and zero-width spaces at its ends.
  static std::string ReadText(const std::string& path);
  static std::unique_ptr<std::istream> ReadStream(const std::string& path);

  // By either
  static bool ExistsFile(const std::string& path);
  static bool ExistsDirectory(const std::string& path);
  static std::string ReadAllBytes(const std::string& path);
  /// As UTF-8, unless a byte-order mark says otherwise.
  static std::string ReadAllText(const std::string& path);
  static std::unique_ptr<std::istream> ReadFileStream(const std::string& path);
  static std::string Combine(const std::string& basePath, const std::string& relPath);
  /// 0 for a URL.
  static std::int64_t FileSize(const std::string& path);
  /// Two zero bytes in a row begin within the first 511 bytes.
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
  /// False, and nothing happens, when the target is there and must not be overwritten.
  static bool CopyFile(const std::string& from, const std::string& to, bool overwrite);
  /// These are false when there is nothing to delete.
  static bool DeleteFile(const std::string& path);
  static bool DeleteDirectory(const std::string& path);
  /// The files directly in a folder, sorted. An unreadable folder is logged and gives an empty list.
  static std::vector<std::string> GetFilesInDirectory(const std::string& path);
  static bool IsDirectoryEmpty(const std::string& path);
  static void CatchException(std::exception_ptr exception);

  // Paths as texts
  /// The way from one to the other; the second as it is when they are of different kinds.
  static std::string MakeRelativePath(const std::string& fromPath, const std::string& toPath);
  /// Without separators at its end.
  static std::string CleanPath(std::string_view path);
  /// The file's name is added when the path is a folder, or ends like one.
  static std::string SetDefaultFileName(const std::string& path, const std::string& filename);

  // Many files at once: a source is a file, a folder with all that is below it, or a pattern such as "levels/*.json".
  // "**" searches subfolders too.
  static bool GlobMatch(std::string_view pattern, std::string_view value);
  static bool IsWildcard(std::string_view path);
  /// The folder in which a pattern begins.
  static std::string GetWildcardBasePath(std::string_view path);

  /// `dirOut` is the folder that the files were found in, with a separator at its end.
  static std::vector<std::string> Find(const std::string& src, std::string& dirOut);
  static std::vector<std::string> Find(const std::string& src);

  /// Says which files take part, by their source and destination.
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
  /// True when both hold the same, or neither is there.
  static bool CompareFiles(const std::string& path1, const std::string& path2);

  /// Texts by the regular expression that they replace.
  using Replacements = Engine::OrderedMap<std::string, std::string>;
  /// Renames files and folders that fit a pattern, at any depth. A folder that `filter` refuses is left out with all
  /// that is in it.
  static void ReplaceFileNames(const std::string& path, const std::string& pattern, const Replacements& repls,
                               const OperationFilter& filter = {});
  static void ReplaceTextInFile(const std::string& path, const Replacements& repls);

 private:
  static bool Differ(const std::string& one, const std::string& other) { return !CompareFiles(one, other); }
};

}  // namespace Veltrane
