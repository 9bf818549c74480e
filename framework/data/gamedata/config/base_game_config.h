#pragma once

#include <span>
#include <vector>

#include "framework/data/gamedata/config/serialized_config.h"

namespace Veltrane {

/// The root of the game's configuration. It knows every object below it by its identifier.
class BaseGameConfig : public BaseConfigsCollection {
 public:
  static void Describe(Engine::TypeBuilder<BaseGameConfig>& type);

  const Configs& AllConfigs() const { return _configsDic; }
  /// After the fields have changed: looks at all of them again.
  void RegisterAllConfigs();
  void InstantiateAndRegisterAllConfigs();
  /// Calls Init on every registered object.
  void Init();

  /// Brings in newer objects, or all of them when forced, and fills the lists again. Throws when an object cannot be
  /// made or a list misses one.
  void LoadFromJson(std::span<const SerializedConfig> data, bool forceOverwrite);
  std::vector<SerializedConfig> ToJson(bool prettyPrint) const;

 private:
  void AddAllSubConfigs(BaseConfigsCollection& collection);
  void AddConfigToDic(const std::shared_ptr<BaseConfig>& config, bool includeSubConfigs);
  void AddConfigListToDic(ListBaseConfig<>& list);
  bool IsFree(bool isKnown, const std::string& identifier) const;
  std::shared_ptr<BaseConfig> CreateFrom(const SerializedConfig& data);

  /// New objects by the old ones, whose lists are still known.
  using Replacements = Engine::OrderedMap<std::shared_ptr<BaseConfig>, std::shared_ptr<BaseConfig>>;
  void Replace(BaseConfigsCollection& collection, const Replacements& replacements);

  Configs _configsDic;
  Engine::OrderedMap<std::string, ListBaseConfig<>*> _configListsDic;
};

}  // namespace Veltrane
