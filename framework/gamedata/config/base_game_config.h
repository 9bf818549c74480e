#pragma once

#include <vector>

#include "framework/gamedata/config/serialized_config.h"

namespace Veltrane {

/// The root of the game's configuration. It indexes all descendants by identifier.
class BaseGameConfig : public BaseConfigsCollection {
 public:
  static void Describe(Engine::TypeBuilder<BaseGameConfig>& type);
  ~BaseGameConfig() override = 0;  // an asset must name its class

  const Configs& AllConfigs() const { return _configsDic; }
  /// Rebuilds the index; call it after fields have changed.
  void RegisterAllConfigs();
  void InstantiateAndRegisterAllConfigs();
  /// Calls Init on every registered object.
  void Init();

  /// Applies the newer objects, or all of them when forced, and refills the lists. Throws if an object cannot be
  /// created or a list element is missing.
  void LoadFromJson(const std::vector<SerializedConfig>& data, bool forceOverwrite);
  std::vector<SerializedConfig> ToJson(bool prettyPrint) const;

 private:
  void AddAllSubConfigs(BaseConfigsCollection& collection);
  void AddConfigToDic(const std::shared_ptr<BaseConfig>& config, bool includeSubConfigs);
  void AddConfigListToDic(ListBaseConfig<>& list);
  bool IsFree(bool isKnown, const std::string& identifier) const;
  std::shared_ptr<BaseConfig> CreateFrom(const SerializedConfig& data);

  /// Maps old objects, whose lists are still indexed, to their replacements.
  using Replacements = Engine::OrderedMap<std::shared_ptr<BaseConfig>, std::shared_ptr<BaseConfig>>;
  void Replace(BaseConfigsCollection& collection, const Replacements& replacements);

  Configs _configsDic;
  Engine::OrderedMap<std::string, ListBaseConfig<>*> _configListsDic;
};

}  // namespace Veltrane
