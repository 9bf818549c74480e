#pragma once

#include <string>

#include "framework/data/attr/attr.h"

namespace Veltrane {

/// Key-value storage for small pieces of service state. Bound with the tags of StorageInstaller.
///
///   type.Required(&Rating::_storage, StorageInstaller::PersistentTag);
///   _storage->Save("rating", AttrDic{{"asked", 3}});
///   int asked = _storage->Load("rating")["asked"].ToInt();
class IAttrStorage {
 public:
  virtual ~IAttrStorage() = default;
  /// A null handle for a missing key. Throws if the stored data is unreadable.
  virtual Attr Load(const std::string& key) = 0;
  virtual void Save(const std::string& key, const Attr& attr) = 0;
  virtual void Remove(const std::string& key) = 0;
  virtual bool Has(const std::string& key) = 0;
};

}  // namespace Veltrane
