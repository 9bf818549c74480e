#pragma once

#include <cstdint>
#include <vector>

#include "engine/object/object.h"
#include "framework/data/storage/attr_storage.h"

namespace Veltrane {

/// Keeps each tree as a JSON file of its own that only the player may read: the key is its path below the root folder.
/// A key that would lead out of that folder is refused with an IOException.
class FileAttrStorage final : public Engine::Object, public IAttrStorage {
 public:
  /// In the folder of what must last.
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
  std::uint32_t _syncId = 0;  // the changes of the folder that _storedKeys knows of; 0: it was not listed yet
};

}  // namespace Veltrane
