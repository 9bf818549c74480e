#pragma once

#include <concepts>
#include <functional>
#include <string>

#include "engine/object/object.h"
#include "engine/object/type.h"

namespace Veltrane {

/// Marks the references that are a bare text in a table's cell; other records are objects there.
struct TextInTables {};

/// A configured item that data points to by its id.
class IIdentifiedItem {
 public:
  virtual ~IIdentifiedItem() = default;
  virtual std::string GetId() const = 0;
};

class IIdentifiedItemReference {
 public:
  virtual ~IIdentifiedItemReference() = default;
  virtual const std::string& Id() const = 0;
};

/// How data refers to configuration: an id, resolved on first use. The empty id means no item.
///
///   class CurrencyReference final : public IdentifiedItemReference<ICurrencyConfig> {
///    public:
///     using IdentifiedItemReference::IdentifiedItemReference;
///    protected:
///     ICurrencyConfig* GetItem(const std::string& id) const override;  // asks the economy's configuration
///   };
///
/// Stored as {"_id": "gold"}; designers may write "gold". Usable as a map key. An Engine::Object item is cached while
/// it lives; a plain record is looked up each time.
template <class T>
class IdentifiedItemReference : public IIdentifiedItemReference {
 public:
  static constexpr const char* IdFieldName = "_id";
  template <std::derived_from<IdentifiedItemReference> Reference>
  static void Describe(Engine::TypeBuilder<Reference>& type) {
    type.Field(IdFieldName, &IdentifiedItemReference::_id)
        .AfterRead(&IdentifiedItemReference::ClearCached)
        .Short(IdFieldName)
        .Mark(TextInTables());
  }

  IdentifiedItemReference() = default;
  explicit IdentifiedItemReference(std::string id) : _id(std::move(id)) {}
  explicit IdentifiedItemReference(const T* item) : _id(item ? item->GetId() : "") {}
  /// A copy has the id alone, and resolves it itself.
  IdentifiedItemReference(const IdentifiedItemReference& other) : IdentifiedItemReference(other._id) {}
  IdentifiedItemReference& operator=(const IdentifiedItemReference& other) {
    _id = other._id;
    ClearCached();
    return *this;
  }

  const std::string& Id() const override { return _id; }
  static bool IsNullOrEmpty(const IdentifiedItemReference* reference) { return !reference || reference->_id.empty(); }

  /// The item; null when the configuration has no such id.
  T* Get() const {
    if (T* item = _cachedItem.Get()) return item;
    T* item = GetItem(_id);
    if (Engine::Identity(item)) _cachedItem = item;
    return item;
  }
  void ClearCached() { _cachedItem = nullptr; }

  bool operator==(const IdentifiedItemReference& other) const { return _id == other._id; }

 protected:
  virtual T* GetItem(const std::string& id) const = 0;

 private:
  mutable Engine::Ref<T> _cachedItem;
  std::string _id;
};

}  // namespace Veltrane

template <std::derived_from<Veltrane::IIdentifiedItemReference> Reference>
struct std::hash<Reference> {
  std::size_t operator()(const Reference& reference) const { return std::hash<std::string>()(reference.Id()); }
};
