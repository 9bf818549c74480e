#pragma once

#include <optional>

#include "engine/object/object.h"
#include "framework/data/storage/attr_storage.h"

namespace Veltrane {

/// Stores trees as JSON in the engine's preferences, an owner-only file.
class PrefsAttrStorage final : public Engine::Object, public IAttrStorage {
 public:
  explicit PrefsAttrStorage(std::optional<std::string> prefix = {}) : Prefix(std::move(prefix)) {}
  std::optional<std::string> Prefix;  // prepended to every key

  Attr Load(const std::string& key) override;
  /// Queues the write to disk.
  void Save(const std::string& key, const Attr& attr) override;
  /// Not written to disk until the next save.
  void Remove(const std::string& key) override;
  bool Has(const std::string& key) override;

 private:
  std::string GetKey(const std::string& key) const { return Prefix.value_or("") + key; }
};

}  // namespace Veltrane
