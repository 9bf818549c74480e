#pragma once

#include <cstdint>
#include <vector>

#include "engine/object/object.h"
#include "framework/data/storage/attr_storage.h"

namespace Veltrane {

/// Stores each tree in its own owner-only JSON file; the key is its path below the root folder. A key that escapes that
/// folder throws IOException.
class FileAttrStorage final : public Engine::Object, public IAttrStorage {
 public:
  /// Uses the persistent data folder.
  FileAttrStorage();
  explicit FileAttrStorage(std::string root);

  Attr Load(const std::string& key) override;
  void Save(const std::string& key, const Attr& attr) override;
  void Remove(const std::string& key) override;
  bool Has(const std::string& key) override;

  /// The names of the files directly in the root folder. Cached until any storage of that folder changes it.
  const std::vector<std::string>& StoredKeys();

 private:
  std::string GetPath(const std::string& key) const;
  void Invalidate() const;
  bool IsSynced() const;

  std::string _root;
  std::vector<std::string> _storedKeys;
  std::uint32_t _syncId = 0;  // the folder's change count when _storedKeys was cached; 0 for never
};

}  // namespace Veltrane
