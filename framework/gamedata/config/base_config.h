#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/object/asset.h"
#include "engine/object/ordered_map.h"

namespace Veltrane {

class BaseConfig;
template <class... T>
class ListBaseConfig;

/// A configuration with child configurations, in BaseConfig reference fields and in ListBaseConfig fields.
class BaseConfigsCollection : public Engine::Asset {
 public:
  using Configs = Engine::OrderedMap<std::string, std::shared_ptr<BaseConfig>>;
  static void Describe(Engine::TypeBuilder<BaseConfigsCollection>& type);

  /// Replaces all child configurations with copies.
  void InstantiateAllConfigs();
  /// Re-resolves the fields by identifier. Throws if one is missing.
  void ReassignConfigVariables(const Configs& allConfigs);

 protected:
  /// A field's name, its current value and its setter, which returns false for an object of the wrong class.
  struct ConfigField {
    std::string Name;
    std::shared_ptr<BaseConfig> Config;
    std::function<bool(BaseConfig* config)> Set;
  };
  /// The non-null fields.
  std::vector<ConfigField> GetConfigFields();
  std::vector<ListBaseConfig<>*> GetConfigsListFields();

  friend class BaseGameConfig;
};

/// A piece of the game's configuration, with a globally unique identifier. A newer version replaces an older one.
///
///   class ShopConfig final : public BaseConfig {
///    public:
///     static void Describe(Engine::TypeBuilder<ShopConfig>& type) {
///       type.Base<BaseConfig>().Field("_discount", &ShopConfig::_discount).Field("_offers", &ShopConfig::_offers);
///     }
///    private:
///     int _discount = 0;
///     ListBaseConfig<OfferConfig> _offers;
///   };
class BaseConfig : public BaseConfigsCollection {
 public:
  static constexpr const char* DateModifiedPropertyName = "_dateModified";
  static void Describe(Engine::TypeBuilder<BaseConfig>& type);

  /// In ticks of 100 ns since the start of year 1.
  std::int64_t DateModified() const { return _dateModified; }
  const std::string& Identifier() const { return _identifier; }
  void SetIdentifier(std::string identifier) { _identifier = std::move(identifier); }
  const std::string& Uuid() const { return _uuid; }
  void SetUuid(std::string uuid) { _uuid = std::move(uuid); }
  virtual std::string ListNiceName() const { return _identifier; }

  /// Called before it is written as JSON.
  virtual void OnBeforeSerialize();
  /// Called on every load, after the built-in configuration is copied and before newer data is applied.
  virtual void Init() {}

 private:
  std::int64_t _dateModified = 0;
  std::string _identifier, _uuid;
};

}  // namespace Veltrane
