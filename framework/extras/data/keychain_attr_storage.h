/*
 * Declares a tree storage in which each key maps to one keychain item, built anew by GetItem for
 * every call.
 */
#pragma once

#include <optional>

#include "engine/object/object.h"
#include "framework/data/storage/attr_storage.h"
#include "framework/data/storage/keychain.h"

namespace Veltrane {

/// Stores trees as JSON in the iOS keychain, which survives uninstalling the app.
class KeychainAttrStorage final : public Engine::Object, public IAttrStorage {
 public:
  KeychainAttrStorage(std::optional<std::string> prefix, std::string accessGroup, std::string service)
      : Prefix(std::move(prefix)), AccessGroup(std::move(accessGroup)), Service(std::move(service)) {}
  // Read on each access, so changing it redirects later calls to other items.
  std::optional<std::string> Prefix;
  std::string AccessGroup, Service;

  Attr Load(const std::string& key) override;
  void Save(const std::string& key, const Attr& attr) override;
  void Remove(const std::string& key) override { GetItem(key).Clear(); }
  // An item with empty text counts as absent, in line with Load.
  bool Has(const std::string& key) override { return !GetItem(key).Value().empty(); }

 private:
  // Prefix "a." and key "coins" address the item "a.coins".
  KeychainItem GetItem(const std::string& key) const { return {Prefix.value_or("") + key, AccessGroup, Service}; }
};

}  // namespace Veltrane
