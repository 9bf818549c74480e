#pragma once

#include <string>

#include "engine/files/file.h"
#include "engine/object/ordered_map.h"

namespace Veltrane {

/// Files in one folder that are replaced atomically as a group, even if the program is killed midway.
///
///   const FileSet files(folder);
///   files.Finish();                                                          // before anything there is read
///   files.Replace({{"config/shop.json", shop}, {"version.json", version}});  // all of config/, and version.json
class FileSet {
 public:
  using Files = Engine::OrderedMap<std::string, std::string>;
  explicit FileSet(Engine::Path folder) : _folder(std::move(folder)) {}

  /// Takes contents by relative path; a path that ends with "/" is a folder that may be empty. Top-level entries with
  /// other names are kept. Throws std::filesystem::filesystem_error, leaving the old files in place.
  void Replace(const Files& files) const;
  /// Completes a replacement that was interrupted after all new files were written.
  void Finish() const;

 private:
  bool Holds(const Files& files) const;

  Engine::Path _folder;
};

}  // namespace Veltrane
