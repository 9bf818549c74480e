/*
 * Runs searches, copies, comparisons and renames over many files. Find turns a source into a
 * sorted list and a base folder with a trailing separator, and Rebase uses that folder to pair a
 * file with its counterpart elsewhere. An empty base folder means the source was a single file, or
 * that nothing could be searched. Renaming walks the folders itself and shares its compiled rules
 * with text replacement.
 */
#include <re2/re2.h>

#include <algorithm>

#include "framework/data/storage/files/file_utils.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

namespace fs = std::filesystem;

namespace {

/// The part of a pattern after its base folder.
std::string PatternBelow(const std::string& base, const std::string& src, const char* otherwise) {
  return base.size() < src.size() ? src.substr(base.size() + 1) : otherwise;
}

/// Maps a file below one folder to the same relative path below another.
std::string Rebase(const std::string& file, const std::string& from, const std::string& to) {
  // Without a base folder the source is a single file, so the target is already its full path.
  // Otherwise "src/a/b.json" below "src/" keeps "a/b.json".
  if (from.empty() || !file.starts_with(from)) return to;
  return FileUtils::Combine(to, file.substr(from.size()));
}

// Applies regular expressions in order, each to the result of the one before. They are compiled on
// construction, so an invalid pattern throws before a file is touched.
class Replacer {
 public:
  explicit Replacer(const FileUtils::Replacements& replacements) {
    for (const auto& [pattern, text] : replacements) {
      auto rule = std::make_unique<re2::RE2>(pattern, re2::RE2::Quiet);
      if (!rule->ok()) throw std::invalid_argument(rule->error());
      const std::string rewrite = ToRe2(text, rule->NumberOfCapturingGroups());
      _rules.emplace_back(std::move(rule), rewrite);
    }
  }
  std::string operator()(std::string text) const {
    for (const auto& [pattern, replacement] : _rules) re2::RE2::GlobalReplace(&text, *pattern, replacement);
    return text;
  }

 private:
  /// RE2 writes a group as \1 instead of $1. Any other $ stands for itself.
  static std::string ToRe2(const std::string& replacement, int groups) {
    std::string text;
    for (std::size_t at = 0; at < replacement.size(); ++at) {
      // With one group, "$1_$5" becomes "\1_$5": the digit itself is copied on the next turn. "$0"
      // is the whole match. The limit of 9 keeps a character such as ":", which computes to 10,
      // from passing as a group.
      const int group = at + 1 < replacement.size() ? replacement[at + 1] - '0' : -1;
      if (replacement[at] == '\\') text += '\\';
      text += replacement[at] == '$' && group >= 0 && group <= groups && group <= 9 ? '\\' : replacement[at];
    }
    return text;
  }

  std::vector<std::pair<std::unique_ptr<re2::RE2>, std::string>> _rules;
};

void ReplaceNames(const fs::path& folder, const std::string& pattern, const Replacer& replace,
                  const FileUtils::OperationFilter& filter) {
  // Listed before the first rename, since changing a folder while iterating may skip entries or
  // show them twice.
  std::vector<fs::directory_entry> entries{fs::directory_iterator(folder), {}};
  std::stable_partition(entries.begin(), entries.end(), [](const auto& entry) { return !entry.is_directory(); });
  for (const fs::directory_entry& entry : entries) {
    // Read before the rename, while the entry's path still exists. Links to folders aren't
    // entered, which avoids cycles and changes outside the tree.
    const bool isFolder = entry.is_directory() && !entry.is_symlink();
    const std::string name = entry.path().filename().string();
    fs::path renamed = entry.path();
    if (FileUtils::GlobMatch(pattern, name)) renamed.replace_filename(replace(name));
    if (renamed != entry.path()) {
      // The filter is asked only about names that would change. For a folder, this also skips the
      // descent below.
      if (filter && !filter(entry.path().string(), renamed.string())) continue;
      // On POSIX systems a rename silently replaces an existing file. Renames made before this
      // throw stay in place.
      if (fs::exists(renamed)) throw IOException("File already exists.");
      fs::rename(entry.path(), renamed);
    }
    if (isFolder) ReplaceNames(renamed, pattern, replace, filter);
  }
}

}  // namespace

bool FileUtils::GlobMatch(std::string_view pattern, std::string_view value) {
  return StringUtils::GlobMatch(pattern, value);
}
bool FileUtils::IsWildcard(std::string_view path) {
  return StringUtils::IsWildcard(path);
}

std::string FileUtils::GetWildcardBasePath(std::string_view path) {
  const std::string clean = CleanPath(path);
  const std::size_t wildcard = clean.find_first_of("?*");
  if (wildcard == std::string::npos) return clean;
  const std::size_t separator = clean.rfind('/', wildcard);
  return separator == std::string::npos ? "" : clean.substr(0, separator);
}

std::vector<std::string> FileUtils::Find(const std::string& src) {
  std::string dir;
  return Find(src, dir);
}

std::vector<std::string> FileUtils::Find(const std::string& src, std::string& dirOut) {
  CheckLocalPath(src);
  dirOut.clear();
  if (ExistsFile(src)) return {src};
  const bool isFolder = ExistsDirectory(src);
  const std::string base = isFolder ? CleanPath(src) : GetWildcardBasePath(src);
  const std::string pattern = isFolder ? "**" : PatternBelow(base, src, "*");
  dirOut = base;
  if (!isFolder && (base.empty() || !ExistsDirectory(base))) return {};
  // Also restores the root folder, which CleanPath reduced to an empty string.
  dirOut += '/';
  // A pattern with a separator is matched against the path below the base, in subfolders too.
  // Otherwise just the file name is matched, and "**" decides whether subfolders are searched.
  const bool namesFolders = pattern.find('/') != std::string::npos;
  const bool isDeep = namesFolders || pattern.find("**") != std::string::npos;
  std::vector<std::string> files;
  for (auto entry = fs::recursive_directory_iterator(dirOut); entry != fs::recursive_directory_iterator(); ++entry) {
    if (entry->is_directory()) {
      if (!isDeep) entry.disable_recursion_pending();
      continue;
    }
    const std::string file = entry->path().string();
    const std::string subject = namesFolders ? file.substr(dirOut.size()) : entry->path().filename().string();
    if (GlobMatch(pattern, subject)) files.push_back(file);
  }
  std::sort(files.begin(), files.end());
  return files;
}

void FileUtils::Copy(const std::string& src, const std::string& dst, const OperationFilter& each) {
  CheckLocalPath(dst);
  std::string dir;
  // The list is complete before the first copy, so copies that land inside the source folder
  // aren't picked up.
  for (const std::string& from : Find(src, dir)) {
    const std::string to = Rebase(from, dir, dst);
    if (!each || each(from, to)) CopyFile(from, to, true);
  }
}

FileUtils::Pairs FileUtils::Compare(const std::string& src, const std::string& dst, bool checkDst,
                                    const OperationFilter& op) {
  Pairs pairs;
  std::string dir;
  for (const std::string& item : Find(src, dir)) {
    const std::string target = Rebase(item, dir, dst);
    if (op(item, target)) pairs.Set(item, target);
  }
  if (!checkDst || dir.empty()) return pairs;
  const bool narrows = IsWildcard(src) && ExistsDirectory(dst);
  std::string otherDir;
  for (const std::string& target :
       Find(narrows ? Combine(dst, PatternBelow(GetWildcardBasePath(src), src, "?")) : dst, otherDir)) {
    const std::string item = Rebase(target, otherDir, dir);
    if (op(item, target)) pairs.Set(item, target);
  }
  return pairs;
}

bool FileUtils::CompareFiles(const std::string& path1, const std::string& path2) {
  CheckLocalPath(path1);
  CheckLocalPath(path2);
  if (!ExistsFile(path1) || !ExistsFile(path2)) return ExistsFile(path1) == ExistsFile(path2);
  // Sizes are compared first, so files of different length aren't read.
  return path1 == path2 || (FileSize(path1) == FileSize(path2) && ReadAllBytes(path1) == ReadAllBytes(path2));
}

void FileUtils::ReplaceFileNames(const std::string& path, const std::string& pattern, const Replacements& repls,
                                 const OperationFilter& filter) {
  CheckLocalPath(path);
  ReplaceNames(path, pattern, Replacer(repls), filter);
}

void FileUtils::ReplaceTextInFile(const std::string& path, const Replacements& repls) {
  WriteAllText(path, Replacer(repls)(ReadAllText(path)));
}

}  // namespace Veltrane
