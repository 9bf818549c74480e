#pragma once

#include "engine/object/type.h"
#include "framework/data/storage/attr_storage.h"

namespace Veltrane {

/// Two storages as one: whatever only one of them has reaches the other when it is read. Without a second one it is the
/// first.
class TransitionAttrStorage final : public Engine::Object, public IAttrStorage {
 public:
  static void Describe(Engine::TypeBuilder<TransitionAttrStorage>& type);

  /// The container gives it its storages.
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
