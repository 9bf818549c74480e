/*
 * Keeps an index of the configurations and lists below the root, and applies serialized records to
 * them. RegisterAllConfigs builds the index by descending from the root, and Init, LoadFromJson
 * and ToJson work from it, so it must be current before they run. A load updates objects in place
 * or swaps in new ones, refills the lists by identifier and then rebuilds the index.
 */
#include "framework/gamedata/config/base_game_config.h"

#include <stdexcept>

#include "engine/object/text.h"
#include "framework/gamedata/config/list_base_config.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {
constexpr const char* kTag = "GameConfig";
}

BaseGameConfig::~BaseGameConfig() = default;

void BaseGameConfig::Describe(Engine::TypeBuilder<BaseGameConfig>& type) {
  type.Base<BaseConfigsCollection>().AfterRead(&BaseGameConfig::RegisterAllConfigs);
}

void BaseGameConfig::RegisterAllConfigs() {
  _configsDic.clear();
  _configListsDic.clear();
  AddAllSubConfigs(*this);
}

void BaseGameConfig::InstantiateAndRegisterAllConfigs() {
  InstantiateAllConfigs();
  RegisterAllConfigs();
}

void BaseGameConfig::Init() {
  // Looping over a copy lets an Init register configurations again without disturbing the loop.
  for (const auto& [identifier, config] : Configs(_configsDic)) config->Init();
}

void BaseGameConfig::AddAllSubConfigs(BaseConfigsCollection& collection) {
  for (const ConfigField& field : collection.GetConfigFields()) AddConfigToDic(field.Config, true);
  for (ListBaseConfig<>* list : collection.GetConfigsListFields()) AddConfigListToDic(*list);
}

bool BaseGameConfig::IsFree(bool isKnown, const std::string& identifier) const {
  if (!isKnown) return true;
  LogE(kTag, "Detected recursion when registering configs in " + Name +
                 ". It already exists in the configs dic: " + identifier);
  return false;
}

void BaseGameConfig::AddConfigToDic(const std::shared_ptr<BaseConfig>& config, bool includeSubConfigs) {
  if (!config || !IsFree(_configsDic.contains(config->Identifier()), config->Identifier())) return;
  // Indexing comes before the descent, so a configuration that refers back to an ancestor is found
  // known and the recursion ends.
  _configsDic.Set(config->Identifier(), config);
  if (includeSubConfigs) AddAllSubConfigs(*config);
}

void BaseGameConfig::AddConfigListToDic(ListBaseConfig<>& list) {
  if (!IsFree(_configListsDic.contains(list.Identifier()), list.Identifier())) return;
  _configListsDic.Set(list.Identifier(), &list);
  // Elements are indexed themselves, but the descent stops there: their own fields and lists are
  // not registered.
  for (const auto& config : list.CastedConfigs()) AddConfigToDic(config, false);
}

void BaseGameConfig::LoadFromJson(const std::vector<SerializedConfig>& data, bool forceOverwrite) {
  // The objects stay in _configsDic and the lists keep their element identifiers, so the refill
  // below starts from empty lists and adds no element twice.
  for (const auto& [identifier, list] : _configListsDic) list->Clear();
  // Also keeps the old objects alive: until the index is rebuilt, _configListsDic may still point
  // to lists inside them.
  Replacements replacements;
  for (const SerializedConfig& record : data) {
    const auto* known = _configsDic.Find(record.Identifier);
    if (!known) {
      CreateFrom(record);
    } else if (forceOverwrite || record.IsNewerThan(**known)) {
      if (record.IsTypeCompatibleWith(**known)) {
        record.Overwrite(**known);
        continue;
      }
      // The old pointer is copied first because CreateFrom overwrites the index entry that known
      // points to.
      const auto old = *known, config = CreateFrom(record);
      replacements.Set(old, config);
      // Lists of the new object take over their identifiers in the index, so the refill reaches
      // them instead of the old ones.
      for (ListBaseConfig<>* list : config->GetConfigsListFields()) _configListsDic.Set(list->Identifier(), list);
    }
  }
  if (!replacements.empty()) Replace(*this, replacements);
  for (const auto& [identifier, list] : _configListsDic) {
    for (const std::string& element : std::vector(list->ElementsIdentifiers())) {
      const auto* config = _configsDic.Find(element);
      if (!config) {
        throw std::runtime_error("Error searching list config with Id: " + element + " for list " + list->Identifier());
      }
      list->Add(*config);
    }
  }
  // Rebuilding from the root drops created objects that no field or list took up. Where two of the
  // root's fields hold different objects with one identifier, the first is indexed and the next
  // call points both fields to it.
  RegisterAllConfigs();
  ReassignConfigVariables(_configsDic);
}

std::shared_ptr<BaseConfig> BaseGameConfig::CreateFrom(const SerializedConfig& data) {
  try {
    auto config = data.CreateConfig(true);
    config->Name = "Runtime-Instantiated";
    return _configsDic.Set(data.Identifier, std::move(config));
  } catch (const std::exception&) {
    LogE("BaseGameConfig", Engine::Format("Error creating BaseConfig from: {0}", data.ToString()));
    throw;
  }
}

void BaseGameConfig::Replace(BaseConfigsCollection& collection, const Replacements& replacements) {
  for (const ConfigField& field : collection.GetConfigFields()) {
    const auto* replacement = replacements.Find(field.Config);
    if (replacement && !field.Set(replacement->get())) {
      LogE(kTag,
           Engine::Format("{0} cannot hold the new {1}; the old one stays", field.Name, field.Config->Identifier()));
    }
  }
  // The fields are fetched again so that the descent enters the replacements just set, not the
  // objects they replaced.
  for (const ConfigField& field : collection.GetConfigFields()) Replace(*field.Config, replacements);
}

std::vector<SerializedConfig> BaseGameConfig::ToJson(bool prettyPrint) const {
  std::vector<SerializedConfig> data;
  for (const auto& [identifier, config] : _configsDic) data.emplace_back(identifier, *config, prettyPrint);
  return data;
}

}  // namespace Veltrane
