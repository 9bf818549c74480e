#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/files/file.h"
#include "engine/object/asset.h"
#include "engine/object/record.h"

namespace Engine {

class AssetRequest;

/// A text file as designers made it.
class TextAsset : public Asset {
 public:
  static void Describe(TypeBuilder<TextAsset>& type);
  std::string Text;
};

/// What lies in `content/`, by path and type; what the build made lies there too, as it were.
///
///   auto settings = Resources::Get().Load<PanelSettings>("Settings/PanelSettings");
///
/// A path has no extension and does not mind case, so names from outside find only what is there. Each type of resource
/// has a home folder: a template `ui/button` lies in content/templates/ui/. A thing is read once and shared.
class Resources : public Object {
 public:
  Resources();
  static Resources& Get();

  /// Makes a resource of a file. Throws RecordError or JsonError for what is wrong in it.
  using Reader = std::function<std::shared_ptr<Object>(const Type& type, const Path& file, const std::string& path)>;
  /// Tells how files with these extensions become a type, or one derived from it.
  void AddReader(const Type& type, std::string folder, std::vector<std::string> extensions, Reader reader);

  /// None when there is no such resource of that type. What is broken is logged (file, place, reason) and counts as
  /// missing.
  std::shared_ptr<Object> Load(std::string_view path, const Type& type);
  template <class T>
  std::shared_ptr<T> Load(std::string_view path) {
    return std::dynamic_pointer_cast<T>(Load(path, Type::Of<T>()));
  }
  /// It is there, but was of no use when it was read. The log has said why: who refers to it need not complain again.
  bool IsBroken(std::string_view path, const Type& type) const;
  /// The same in the next frame.
  std::shared_ptr<AssetRequest> LoadAsync(std::string path, const Type& type);

  /// Reads what lies outside of `content/` as if it lay there: its file has one of the type's extensions, best one
  /// first.
  std::shared_ptr<Object> Read(const Path& file, const std::string& path, const Type& type) const;
  std::vector<std::string> ExtensionsOf(const Type& type) const;

  /// The file behind a path for a type; empty when there is none.
  Path FileOf(std::string_view path, const Type& type) const;
  /// All paths below a folder, sorted.
  std::vector<std::string> List(std::string_view folder) const;
  /// Looks at the folders again and reads everything anew when it is next asked for.
  void Refresh();

 private:
  struct Kind {
    const Type* Made;
    std::string Folder;
    std::vector<std::string> Extensions;
    Reader Read;
  };
  struct Known {
    std::shared_ptr<Object> Made;
    bool IsRead = false;
  };
  const Kind* KindOf(const Type& type) const;
  static std::string KeyOf(const Kind& kind, const Path& file) { return kind.Made->Name + ":" + file.string(); }

  std::vector<Kind> _kinds;
  std::unordered_map<std::string, std::vector<Path>> _files;  // by path without extension, in lower case
  std::unordered_map<std::string, Known> _loaded;
};

/// Reads values as designers write them: a reference to an asset is its path.
RecordReader ContentReader();

/// An asset from its file: {"class": "PriceList", ...}; the class may be left out where the type says it.
std::shared_ptr<Object> ReadAsset(const Type& type, const Path& file, const std::string& path);

/// Runs something that reads a content file. Each mistake, thrown or reported, becomes one line in the log: file,
/// place, reason. False when it was thrown: then there is nothing to use.
bool ReadContent(const Path& file,
                 const std::function<void(const Json& document, const RecordReader::Reporter& report)>& read);

}  // namespace Engine
