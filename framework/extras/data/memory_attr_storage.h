#pragma once

#include "engine/object/object.h"
#include "engine/object/ordered_map.h"
#include "framework/data/storage/attr_storage.h"

namespace Veltrane {

/// Stores trees in memory without copying, so the next Load sees later changes to them.
class MemoryAttrStorage final : public Engine::Object, public IAttrStorage {
 public:
  Attr Load(const std::string& key) override {
    const Attr* attr = _data.Find(key);
    return attr ? *attr : Attr();
  }
  void Save(const std::string& key, const Attr& attr) override { _data.Set(key, attr); }
  void Remove(const std::string& key) override { _data.erase(key); }
  bool Has(const std::string& key) override { return _data.contains(key); }

 private:
  Engine::OrderedMap<std::string, Attr> _data;
};

}  // namespace Veltrane
