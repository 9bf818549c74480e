/*
 * Carries backend tables into the lists of a game configuration. ReadRemoteConfigTables picks the
 * described tables out of the received data and stores their rows by id. ModifyValues takes these
 * documents, finds each table's list and either updates its elements in place or replaces them
 * all, depending on the table's mode. Both modes convert every cell of a table before they touch
 * its list, so a table that does not fit leaves its list as it was.
 */
#include "framework/gamedata/tabular/table_mapping.h"

#include <stdexcept>

#include "engine/object/first_failure.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/gamedata/config/base_game_config.h"
#include "framework/gamedata/tabular/custom_json_serializer.h"
#include "framework/gamedata/tabular/tabular_config.h"

namespace Veltrane {

using Engine::Format, Engine::Type;

namespace {

/// Adds the names of the table and its document to any error.
template <class Work>
void ForTable(const std::string& document, const std::string& table, const Work& work) {
  try {
    work();
  } catch (const std::exception& error) {
    throw std::runtime_error(Format("The table {0} of document {1} does not fit: {2}", table, document, error.what()));
  }
}

/// Null when the row has no such cell. An error names the column.
std::shared_ptr<void> TryGetNewValueObject(const ColumnDescriptor& column, const RowDictionary& row) {
  const std::string* cell = row.Find(column.ColumnName);
  try {
    // A missing cell, a null and an empty cell all come out as null, so callers cannot tell them
    // apart.
    return cell ? CustomJsonSerializer::DeserializeObject(*cell, column.DataField->Of()) : nullptr;
  } catch (const std::exception& error) {
    throw std::runtime_error(column.ColumnName + ": " + error.what());
  }
}

/// The id as the backend's rows have it; empty for an element without one.
std::string GetId(const TableDescriptor& table, const Type& rowType, void* element) {
  if (!element) return "";
  const ColumnDescriptor& id = table.Row->Id();
  const void* value = id.SlotIn(rowType, element);
  // Serializing puts quotes around a text id; parsing the result and taking its text removes them.
  // The ids "sword" and 7 thus become sword and 7, the form in which rows are keyed.
  return JsonAttrParser::SimpleParse(CustomJsonSerializer::SerializeObject(id.DataField->Of(), value)).ToString();
}

BaseConfig* AsBaseConfig(const Type& rowType, void* element) {
  // Gives null for element types that do not derive from BaseConfig; those have no uuid, name or
  // identifier to maintain.
  return static_cast<BaseConfig*>(rowType.Upcast(Type::Of<BaseConfig>(), element));
}

void UpdateValues(TabularConfig& list, const TableDescriptor& table, const RemoteTableData& rows) {
  struct Change {
    const Type& Of;
    void* Slot;
    std::shared_ptr<void> Value;
  };
  // Changes are collected first and assigned only after the last cell has been converted.
  // Assigning at once would leave the list half updated when a later cell throws.
  std::vector<Change> changes;
  for (int index = 0; index < list.Count(); ++index) {
    void* element = list[index];
    // A null element or one without an id looks up "", which finds nothing because rows with an
    // empty id are never stored. Rows that match no element are ignored, so this mode adds none.
    const RowDictionary* row = rows.TryGet(GetId(table, list.ElementType, element));
    if (!row) continue;
    for (const ColumnDescriptor& column : table.Row->Data()) {
      const Type& type = column.DataField->Of();
      std::shared_ptr<void> value = TryGetNewValueObject(column, *row);
      // A missing or empty value resets the field to a fresh default only where the column allows
      // null; elsewhere the field keeps its present value.
      if (!value && column.AllowsNullAsDefault) value = type.New();
      if (value) changes.push_back({type, column.SlotIn(list.ElementType, element), std::move(value)});
    }
  }
  for (const Change& change : changes) change.Of.Assign(change.Slot, change.Value.get());
}

void FillInstanceFields(const Type& rowType, void* element, const TableDescriptor& table, const RowDictionary& row,
                        const std::string& document, const std::string& rowId) {
  // The loop includes the id column, since the element is new and has no id yet.
  for (const ColumnDescriptor& column : *table.Row) {
    const Type& type = column.DataField->Of();
    void* slot = column.SlotIn(rowType, element);
    if (const std::shared_ptr<void> value = TryGetNewValueObject(column, row)) {
      type.Assign(slot, value.get());
      continue;
    }
    // With no cell value, a number or text keeps what the constructor gave it. An optional or a
    // reference that is still unset is an error, unless its column allows null.
    const bool isNone = (type.Optional && !type.Optional->Get(slot)) || (type.Reference && !type.Reference->Get(slot));
    if (isNone && !column.AllowsNullAsDefault) {
      throw std::runtime_error(
          Format("Tabular object field '{0}' is not initialized for an instance of type '{1}' because no value in "
                 "column '{2}' was found in document '{3}' section '{4}' for this row and field was not explicitly "
                 "initialized on construction",
                 column.DataField->Name, type.Name, column.ColumnName, document, rowId));
    }
  }
}

void OverwriteElements(TabularConfig& list, const TableDescriptor& table, const RemoteTableData& rows,
                       const std::string& document, const std::string& tableName) {
  const Type& rowType = list.ElementType;
  // Old uuids by id, so that a replaced element keeps its identity when its row is still in the
  // table.
  Engine::OrderedMap<std::string, std::string> uuids;
  for (int index = 0; index < list.Count(); ++index) {
    const BaseConfig* config = AsBaseConfig(rowType, list[index]);
    const std::string id = config ? GetId(table, rowType, list[index]) : "";
    // Elements without an id cannot be matched to a row, so their uuids are lost with them.
    if (id.empty()) continue;
    if (uuids.contains(id)) throw std::runtime_error("The list has two elements " + id);
    uuids.Set(id, config->Uuid());
  }
  std::vector<std::shared_ptr<void>> elements;
  for (const auto& [rowId, row] : rows) {
    const std::shared_ptr<void> element = elements.emplace_back(list.CreateElementTypeInstance());
    FillInstanceFields(rowType, element.get(), table, row, document, rowId);
    BaseConfig* config = AsBaseConfig(rowType, element.get());
    if (!config) continue;
    // The id is read back from the filled element, in the same way as for the old ones above, so
    // that both lookups use the same form.
    const std::string id = GetId(table, rowType, element.get());
    if (const std::string* uuid = uuids.Find(id)) config->SetUuid(*uuid);
    // Id sword in table items of document shop gives the name "sword(ConfigManager)" and the
    // identifier "ConfigManager/shop/items/sword".
    config->Name = id + "(ConfigManager)";
    config->SetIdentifier(Format("ConfigManager/{0}/{1}/{2}", document, tableName, id));
  }
  // The old elements are dropped only now that all new ones are complete. A table without rows
  // leaves the list empty.
  list.ClearConfigList();
  for (const std::shared_ptr<void>& element : elements) list.AddToConfigList(element);
  list.ConfigListUpdateFinish();
}

}  // namespace

TableMapping::Documents TableMapping::ReadRemoteConfigTables(const ConfigDescriptor& tables, const AttrDic& configs) {
  Documents documents;
  for (const auto& [documentName, document] : configs) {
    const DocumentDescriptor* described = tables.Documents().Find(documentName);
    if (!described) continue;
    // The entry is made even if no table follows, so the result is not empty and ModifyValues
    // still registers the configurations.
    RemoteDocumentData& data = documents[documentName];
    for (const auto& [tableName, table] : ReadStructure(document, documentName).AsDic()) {
      const TableDescriptor* descriptor = described->Find(tableName);
      // A null or empty table gets no entry, so ModifyValues leaves its list alone instead of
      // clearing it.
      if (!descriptor || Attr::IsNullOrEmpty(table)) continue;
      // An error here ends the whole reading, before any configuration has been changed.
      ForTable(documentName, tableName, [&, &tableName = tableName, &table = table] {
        RemoteTableData rows;
        for (const Attr& element : ReadStructure(table, "it").AsList()) {
          const AttrDic row = ReadStructure(element, "a row").AsDic();
          const std::string id = row[descriptor->Row->Id().ColumnName].ToString();
          // Rows without an id are left out, as nothing could refer to them.
          if (!id.empty()) rows.Add(id, row);
        }
        data.Add(tableName, std::move(rows));
      });
    }
  }
  return documents;
}

void TableMapping::ModifyValues(const ConfigDescriptor& tables, const Documents& documents, BaseGameConfig& config) {
  if (documents.empty()) return;
  Engine::FirstFailure failure;
  // The order of the descriptors counts here, not the order in which documents arrived.
  for (const auto& [documentName, described] : tables.Documents()) {
    const RemoteDocumentData* document = documents.Find(documentName);
    if (!document) continue;
    for (const auto& [tableName, table] : described) {
      const RemoteTableData* rows = document->TryGet(tableName);
      // The list is null when the subconfig that should own it is not set; such a table is skipped
      // without an error.
      const std::unique_ptr<TabularConfig> list = rows ? table.GetTabularConfig(config) : nullptr;
      if (!list) continue;
      // The guard holds back a table's error so that the remaining tables are still applied.
      failure.Guard([&, &documentName = documentName, &tableName = tableName, &table = table] {
        ForTable(documentName, tableName, [&] {
          if (table.Mode == TableMappingMode::OverwriteElements) {
            OverwriteElements(*list, table, *rows, documentName, tableName);
          } else {
            UpdateValues(*list, table, *rows);
          }
        });
      });
    }
  }
  // Registration must come before the rethrow: even after a failure, other tables may have
  // replaced their elements, and these need to be registered.
  config.RegisterAllConfigs();
  failure.Rethrow();
}

}  // namespace Veltrane
