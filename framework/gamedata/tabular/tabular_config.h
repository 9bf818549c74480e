/*
 * Lets table code read, create, replace and append list elements without knowing their C++ type,
 * by passing void pointers that ElementType can interpret. One wrapper serves lists of shared
 * config objects, the other plain record lists reached through ListAccess. To refill a list, clear
 * it, make and fill each element, add it, and call ConfigListUpdateFinish at the end. Neither
 * wrapper owns its list, so the list must outlive the wrapper.
 */
#pragma once

#include <memory>
#include <vector>

#include "framework/gamedata/config/list_base_config.h"

namespace Veltrane {

/// Type-erased access to the list that a table fills. Element pointers point to an ElementType.
class TabularConfig {
 public:
  explicit TabularConfig(const Engine::Type& elementType) : ElementType(elementType) {}
  virtual ~TabularConfig() = default;

  // Held by reference, so the Type must outlive this object.
  const Engine::Type& ElementType;
  virtual int Count() const = 0;
  /// Null for an empty element.
  virtual void* operator[](int index) const = 0;

  // The new element is not part of the list until AddToConfigList or Set receives it.
  virtual std::shared_ptr<void> CreateElementTypeInstance() const = 0;
  virtual void ClearConfigList() = 0;
  virtual void AddToConfigList(const std::shared_ptr<void>& element) = 0;
  virtual void Set(int index, const std::shared_ptr<void>& element) = 0;
  /// Call after the last element is added.
  virtual void ConfigListUpdateFinish() {}
};

/// Wraps a ListBaseConfig.
class TabularListBaseConfig final : public TabularConfig {
 public:
  explicit TabularListBaseConfig(ListBaseConfig<>& list) : TabularConfig(list.GetInnerType()), _listBaseConfig(list) {}

  int Count() const override { return _listBaseConfig.Count(); }
  void* operator[](int index) const override;
  std::shared_ptr<void> CreateElementTypeInstance() const override;
  void ClearConfigList() override { _listBaseConfig.Clear(); }
  void AddToConfigList(const std::shared_ptr<void>& element) override { _listBaseConfig.Add(AsConfig(element)); }
  void Set(int index, const std::shared_ptr<void>& element) override { _listBaseConfig.Set(index, AsConfig(element)); }
  void ConfigListUpdateFinish() override { _listBaseConfig.UpdateElementsIdentifiers(); }

 private:
  // Shares ownership with the element but points at its BaseConfig part, which may lie at a
  // different address.
  std::shared_ptr<BaseConfig> AsConfig(const std::shared_ptr<void>& element) const;

  ListBaseConfig<>& _listBaseConfig;
};

/// Wraps a plain list of records.
class TabularIListConfig final : public TabularConfig {
 public:
  TabularIListConfig(const Engine::Type::ListAccess& access, void* data)
      : TabularConfig(access.Element()), _access(access), _data(data) {}

  int Count() const override { return static_cast<int>(_access.Size(_data)); }
  void* operator[](int index) const override { return _access.At(_data, static_cast<std::size_t>(index)); }
  std::shared_ptr<void> CreateElementTypeInstance() const override { return ElementType.New(); }
  void ClearConfigList() override { _access.Clear(_data); }
  void AddToConfigList(const std::shared_ptr<void>& element) override {
    // Append makes the slot and Assign fills it from the element; the shared pointer itself is not
    // stored.
    ElementType.Assign(_access.Append(_data), element.get());
  }
  void Set(int index, const std::shared_ptr<void>& element) override {
    // Overwrites the slot already at this index; the list does not grow.
    ElementType.Assign((*this)[index], element.get());
  }

 private:
  const Engine::Type::ListAccess& _access;
  void* _data;
};

}  // namespace Veltrane
