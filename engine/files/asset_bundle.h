#pragma once

#include <cstdint>
#include <unordered_map>

#include "engine/files/asset_request.h"
#include "engine/files/file.h"
#include "engine/object/type.h"

namespace Engine {

/// Assets in one file, shipped or downloaded: an index with names, types, sizes and checksums, then the compressed
/// contents.
///
///   AssetBundleWriter writer;
///   writer.Add("hero.png", picture);
///   WriteFile(file, writer.Finish());
///   ...
///   if (auto bundle = AssetBundle::Open(file)) auto hero = bundle->Load<Picture>("hero");
///
/// As in `content/`, an asset is looked up by case-insensitive name and requested type. Its references are resolved in
/// `content/`.
class AssetBundle : public Object {
 public:
  AssetBundle() = default;
  AssetBundle(const AssetBundle&) = delete;

  /// Null if it is not a bundle, is corrupt, or has names that escape its folder.
  static std::shared_ptr<AssetBundle> Open(const Path& file);
  static std::shared_ptr<AssetBundle> Read(std::string bytes);
  static std::shared_ptr<AssetRequest> OpenAsync(const Path& file);

  /// Null if there is no such asset. Cached while it is referenced; it may outlive the bundle.
  std::shared_ptr<Object> Load(std::string_view name, const Type& type);
  template <class T>
  std::shared_ptr<T> Load(std::string_view name) {
    return std::dynamic_pointer_cast<T>(Load(name, Type::Of<T>()));
  }

 private:
  friend class AssetBundleWriter;
  struct Entry {
    static void Describe(TypeBuilder<Entry>& type);
    std::string Name;
    std::string Extension;
    std::uint64_t Size = 0;
    std::uint64_t PackedSize = 0;  // equals Size if uncompressed
    std::uint32_t Checksum = 0;    // of the packed bytes
    std::string_view Packed;       // points into _bytes
  };
  static std::string Unpack(const Entry& entry);

  std::string _bytes;
  std::unordered_map<std::string, Entry> _entries;  // by file name, in lower case
  std::unordered_map<std::string, std::weak_ptr<Object>> _loaded;
};

/// Builds a bundle.
class AssetBundleWriter {
 public:
  /// The name may include folders. Throws std::invalid_argument for one that escapes the bundle's folder.
  void Add(std::string_view file, std::string_view content);
  /// The bytes of the bundle.
  std::string Finish() const;

 private:
  std::vector<AssetBundle::Entry> _entries;
  std::string _packed;
};

}  // namespace Engine
