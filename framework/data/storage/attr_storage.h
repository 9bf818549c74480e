#pragma once

#include <string>

#include "framework/data/attr/attr.h"

namespace Veltrane {

/// Small pieces of state that services keep under text keys. Bound with the tags of StorageInstaller.
///
///   type.Required(&Rating::_storage, StorageInstaller::PersistentTag);
///   _storage->Save("rating", AttrDic{{"asked", 3}});
///   int asked = _storage->Load("rating")["asked"].ToInt();
class IAttrStorage {
 public:
  virtual ~IAttrStorage() = default;
  /// None when there is nothing under the key. Throws when what is there cannot be read.
  virtual Attr Load(const std::string& key) = 0;
  virtual void Save(const std::string& key, const Attr& attr) = 0;
  virtual void Remove(const std::string& key) = 0;
  virtual bool Has(const std::string& key) = 0;
};

}  // namespace Veltrane
