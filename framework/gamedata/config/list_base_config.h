#pragma once

#include <concepts>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/copy.h"
#include "framework/gamedata/config/base_config.h"

namespace Veltrane {

/// A type-erased list of configuration objects. As a field, it serializes only its elements' identifiers; the elements
/// are serialized separately and looked up on load.
template <>
class ListBaseConfig<> {
 public:
  static void Describe(Engine::TypeBuilder<ListBaseConfig>& type);
  virtual ~ListBaseConfig() = default;

  const std::string& Identifier() const { return _identifier; }
  void SetIdentifier(std::string identifier) { _identifier = std::move(identifier); }
  /// As of the last UpdateElementsIdentifiers.
  const std::vector<std::string>& ElementsIdentifiers() const { return _elementsIdentifiers; }
  void UpdateElementsIdentifiers();

  virtual std::vector<std::shared_ptr<BaseConfig>> CastedConfigs() const = 0;
  virtual int Count() const = 0;
  virtual const Engine::Type& GetInnerType() const = 0;
  /// Add and Set log and ignore an object of the wrong class.
  virtual void Add(const std::shared_ptr<BaseConfig>& config) = 0;
  virtual void Set(int index, const std::shared_ptr<BaseConfig>& config) = 0;
  virtual std::shared_ptr<BaseConfig> operator[](int index) const = 0;
  /// Replaces each element with a copy.
  virtual void CloneItems() = 0;
  /// Keeps the element identifiers, by which a load refills the list.
  virtual void Clear() = 0;

 protected:
  void Refuse(const char* format, const BaseConfig* config) const;

 private:
  std::string _identifier;
  std::vector<std::string> _elementsIdentifiers;
};

template <class T>
class ListBaseConfig<T> : public ListBaseConfig<> {
 public:
  template <std::derived_from<ListBaseConfig> List>
  static void Describe(Engine::TypeBuilder<List>& type) {
    type.template Base<ListBaseConfig<>>().Field("_configs", &ListBaseConfig::_configs);
  }

  const std::vector<std::shared_ptr<T>>& Configs() const { return _configs; }

  std::vector<std::shared_ptr<BaseConfig>> CastedConfigs() const override { return {_configs.begin(), _configs.end()}; }
  int Count() const override { return static_cast<int>(_configs.size()); }
  const Engine::Type& GetInnerType() const override { return Engine::Type::Of<T>(); }
  void Add(const std::shared_ptr<BaseConfig>& config) override {
    if (auto element = std::dynamic_pointer_cast<T>(config)) {
      _configs.push_back(std::move(element));
    } else {
      Refuse("Error adding a sub config {0} to list {1} because of incorrect type", config.get());
    }
  }
  void Set(int index, const std::shared_ptr<BaseConfig>& config) override {
    if (auto element = std::dynamic_pointer_cast<T>(config)) {
      _configs.at(static_cast<std::size_t>(index)) = std::move(element);
    } else {
      Refuse("Error replacing a sub config {0} to list {1} because of incorrect type", config.get());
    }
  }
  std::shared_ptr<BaseConfig> operator[](int index) const override {
    return _configs.at(static_cast<std::size_t>(index));
  }
  void CloneItems() override {
    for (std::shared_ptr<T>& config : _configs) {
      if (config) config = Engine::Copy(*config);
    }
  }
  void Clear() override { _configs.clear(); }

 private:
  std::vector<std::shared_ptr<T>> _configs;
};

}  // namespace Veltrane
