#pragma once

#include "engine/object/type.h"
#include "framework/data/storage/attr_storage.h"

namespace Veltrane {

/// Mirrors two storages: a value found in only one is copied to the other on load. The second is optional.
class TransitionAttrStorage final : public Engine::Object, public IAttrStorage {
 public:
  static void Describe(Engine::TypeBuilder<TransitionAttrStorage>& type);

  /// For the container, which injects the storages.
  TransitionAttrStorage() = default;
  explicit TransitionAttrStorage(IAttrStorage* from, IAttrStorage* to = nullptr) : From(from), To(to) {}
  IAttrStorage* From = nullptr;
  IAttrStorage* To = nullptr;

  Attr Load(const std::string& key) override;
  /// When the second storage fails, the first is rolled back and the exception is rethrown.
  void Save(const std::string& key, const Attr& attr) override;
  void Remove(const std::string& key) override;
  bool Has(const std::string& key) override;
};

}  // namespace Veltrane
