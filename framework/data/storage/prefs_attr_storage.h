#pragma once

#include <optional>

#include "engine/object/type.h"
#include "framework/data/storage/attr_storage.h"

namespace Veltrane {

/// Keeps trees as JSON texts in the engine's preferences, which only the player may read.
class PrefsAttrStorage final : public Engine::Object, public IAttrStorage {
 public:
  static void Describe(Engine::TypeBuilder<PrefsAttrStorage>&) {}

  explicit PrefsAttrStorage(std::optional<std::string> prefix = {}) : Prefix(std::move(prefix)) {}
  std::optional<std::string> Prefix;  // prepended to every key

  Attr Load(const std::string& key) override;
  /// On the disk when it returns.
  void Save(const std::string& key, const Attr& attr) override;
  /// Reaches the disk with the next change that is saved.
  void Remove(const std::string& key) override;
  bool Has(const std::string& key) override;

 private:
  std::string GetKey(const std::string& key) const { return Prefix.value_or("") + key; }
};

}  // namespace Veltrane
