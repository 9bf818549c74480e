/*
 * Finds the child configurations of an object by walking its described fields, then copies,
 * re-points or refreshes them. GetConfigFields and GetConfigsListFields do the walk, and the other
 * methods work on what they return, so a child in a field that is not described goes unnoticed.
 * Results hold pointers into the walked object and must not outlive it.
 */
#include "framework/gamedata/config/base_config.h"

#include <stdexcept>

#include "engine/object/copy.h"
#include "framework/gamedata/config/list_base_config.h"
#include "framework/gamedata/config/table_mapping_attributes.h"
#include "framework/util/log/log.h"

namespace Veltrane {

using Engine::Type;

namespace {

/// True for a strict subclass.
bool IsBelow(const Type& type, const Type& base) {
  return type.Id != base.Id && type.Is(base);
}

}  // namespace

void BaseConfigsCollection::Describe(Engine::TypeBuilder<BaseConfigsCollection>& type) {
  type.Base<Asset>();
}

std::vector<BaseConfigsCollection::ConfigField> BaseConfigsCollection::GetConfigFields() {
  std::vector<ConfigField> fields;
  const Type& own = Type::Described(*this);
  own.EachField(own.Address(this), [&](const Type::Field& field, void* owner) {
    const Type& value = field.Of();
    // The test is strict: a field declared as a reference to BaseConfig itself is skipped, one to
    // a subclass is taken.
    if (!value.Reference || !IsBelow(value.Reference->Target(), Type::Of<BaseConfig>())) return;
    void* slot = field.Slot(owner);
    const auto config = Engine::Share(dynamic_cast<BaseConfig*>(value.Reference->Get(slot)));
    if (!config) return;
    // The setter writes through the slot, while Config goes on holding the object found now, even
    // after the field is set to another.
    fields.push_back(
        {field.Name, config, [&value, slot](BaseConfig* other) { return value.Reference->Set(slot, other); }});
  });
  return fields;
}

std::vector<ListBaseConfig<>*> BaseConfigsCollection::GetConfigsListFields() {
  std::vector<ListBaseConfig<>*> lists;
  const Type& own = Type::Described(*this);
  own.EachField(own.Address(this), [&](const Type::Field& field, void* owner) {
    const Type& list = Type::Of<ListBaseConfig<>>();
    if (!IsBelow(field.Of(), list)) return;
    lists.push_back(static_cast<ListBaseConfig<>*>(field.Of().Upcast(list, field.Slot(owner))));
  });
  return lists;
}

void BaseConfigsCollection::InstantiateAllConfigs() {
  for (const ConfigField& field : GetConfigFields()) {
    const auto copy = Engine::Copy(*field.Config);
    field.Set(copy.get());
    // Recursing into the copy, not the original, replaces the copy's own children and leaves the
    // original's fields as they are.
    copy->InstantiateAllConfigs();
  }
  for (ListBaseConfig<>* list : GetConfigsListFields()) {
    list->CloneItems();
    // Identifiers that are already there stay, since a later load refills the list by them; only a
    // list without any takes them from its elements.
    if (list->ElementsIdentifiers().empty()) list->UpdateElementsIdentifiers();
  }
}

void BaseConfigsCollection::ReassignConfigVariables(const Configs& allConfigs) {
  for (const ConfigField& field : GetConfigFields()) {
    // The lookup goes by the identifier of the object now in the field, so a null field is passed
    // over and stays null.
    const auto* config = allConfigs.Find(field.Config->Identifier());
    if (!config) {
      throw std::runtime_error("Config with id " + field.Config->Identifier() + " not found in the final configs");
    }
    field.Set(config->get());
  }
}

void BaseConfig::Describe(Engine::TypeBuilder<BaseConfig>& type) {
  type.Base<BaseConfigsCollection>()
      .Field(DateModifiedPropertyName, &BaseConfig::_dateModified, TableMappingDiscardFieldAttribute())
      .Field("_identifier", &BaseConfig::_identifier, TableMappingDiscardFieldAttribute())
      .Field("_uuid", &BaseConfig::_uuid, TableMappingDiscardFieldAttribute())
      .BeforeWrite(&BaseConfig::OnBeforeSerialize);
}

// Elements may have been added or cleared since the last update, and the identifiers are what the
// list itself writes.
void BaseConfig::OnBeforeSerialize() {
  for (ListBaseConfig<>* list : GetConfigsListFields()) list->UpdateElementsIdentifiers();
}

}  // namespace Veltrane
