/*
 * Turns the marks on a game configuration class into a map from document and table names to the
 * lists they fill. The ConfigDescriptor constructor walks the configuration's subconfigs and their
 * marked lists, picks names and a mode for each, and builds or reuses a row descriptor for the
 * element type. The result holds fields rather than addresses, so it fits any configuration object
 * of that class. TableDescriptor::GetTabularConfig later applies those fields to one object to
 * reach its actual list.
 */
#include "framework/gamedata/tabular/config_descriptor.h"

#include <algorithm>
#include <initializer_list>
#include <map>
#include <optional>

#include "framework/data/attr/attr.h"
#include "framework/gamedata/config/base_game_config.h"
#include "framework/gamedata/tabular/tabular_config.h"
#include "framework/util/log/log.h"
#include "framework/util/text/string_utils.h"
#include "framework/util/types/reflection.h"

namespace Veltrane {

using Engine::Format, Engine::Type;

namespace {

using RowPointer = std::shared_ptr<const RowDescriptor>;
/// A cache: lists with the same element type and mode share a descriptor.
using RowDescriptors = std::map<std::pair<const Type*, TableMappingMode>, RowPointer>;

constexpr const char* kIdMark = "TableMappingIdAttribute";
constexpr const char* kNamesForDeducedIdField = "\"Id\", \"_id\"";

std::string FirstNotEmpty(std::initializer_list<std::string> texts) {
  // The search stops before the last text, so that one is the fallback and is returned even if it
  // is empty. The list must have at least one entry.
  return *std::find_if(texts.begin(), texts.end() - 1, [](const std::string& text) { return !text.empty(); });
}

/// The address of a field, own or inherited, in an object.
void* SlotOf(const Type::Field& field, const Type& type, void* owner) {
  // An inherited field lies in a base part of the object, so its slot is taken from the owner that
  // FindField reports and not from the object's own address.
  return field.Slot(type.FindField(owner, field.Name).Owner);
}

/// A list's element type; null for a field that is not a list.
const Type* TryGetListFieldElementType(const Type::Field& field) {
  const Type& type = field.Of();
  if (type.List) return &type.List->Element();
  // A ListBaseConfig tells its element type only through an instance, so a temporary one is made
  // just to ask it.
  const std::shared_ptr<void> value = type.New ? type.New() : nullptr;
  const auto* list = static_cast<ListBaseConfig<>*>(type.Upcast(Type::Of<ListBaseConfig<>>(), value.get()));
  return list ? &list->GetInnerType() : nullptr;
}

ColumnDescriptor MakeColumn(const Type::Field& field, const std::string& chosenName, const Type& rowType) {
  bool allowsNull = field.Mark<TableMappingAllowNullAttribute>();
  // The mark is kept only on types that can be empty: an Optional, a reference or an Attr. On a
  // plain number it is logged and dropped, but the column itself stays.
  if (allowsNull && !field.Of().Optional && !field.Of().Reference && field.Of().Id != typeid(Attr)) {
    LogE(Format(
        "Ignoring attribute 'TableMappingAllowNullAttribute' for field '{0}' in '{1}': Value types cannot be null",
        field.Name, rowType.Name));
    allowsNull = false;
  }
  return {&field, chosenName.empty() ? StringUtils::ToSnakeCase(field.Name, true) : chosenName, allowsNull};
}

/// Logs an error and returns null when the marks conflict or there is no id.
RowPointer MakeRowDescriptor(const Type::Field& listField, const Type& rowType, TableMappingMode mode) {
  const std::string list = listField.Of().Name + " " + listField.Name;
  std::optional<ColumnDescriptor> id, deducedId;
  std::vector<ColumnDescriptor> data;
  for (const Type::Field* field : Reflection::GetSerializeFieldsIn(rowType)) {
    const auto* idMark = field->Mark<TableMappingIdAttribute>();
    const auto* dataMark = field->Mark<TableMappingFieldAttribute>();
    const bool isDiscarded = field->Mark<TableMappingDiscardFieldAttribute>();
    // Each mark counts as 1, so a sum of 2 or 3 is a conflict. It rejects the whole row type, and
    // with it the table, not just this field.
    if ((idMark != nullptr) + (dataMark != nullptr) + isDiscarded > 1) {
      LogE(
          Format("Field '{0}' ignored: Only one of '{1}', 'TableMappingFieldAttribute' or "
                 "'TableMappingDiscardFieldAttribute' can be used on the same field: '{2}' on '{3}'. Use only one of "
                 "them.",
                 list, kIdMark, field->Name, rowType.Name));
      return nullptr;
    }
    ColumnDescriptor column = MakeColumn(*field, idMark ? idMark->Column : dataMark ? dataMark->Column : "", rowType);
    if (idMark) {
      if (id) {
        LogE(Format("Field '{0}' ignored: One (and only one) '{1}' is required in '{2}'", list, kIdMark, rowType.Name));
        return nullptr;
      }
      id = std::move(column);
    } else if (dataMark) {
      // Unmarked fields become columns only when elements are overwritten. In the other case they
      // are passed over, so their values stay untouched, and the id needs an explicit mark because
      // none is deduced.
      data.push_back(std::move(column));
    } else if (!isDiscarded && mode == TableMappingMode::OverwriteElements) {
      if (field->Name == "Id" || field->Name == "_id") {
        if (deducedId) {
          LogE(Format("Field '{0}' ignored: One (and only one) field named {1} is required in '{2}'", list,
                      kNamesForDeducedIdField, rowType.Name));
          return nullptr;
        }
        // This is a copy, because the field is also added to the data below. If another field
        // turns out to carry the id mark, this one remains an ordinary column.
        deducedId = column;
      }
      data.push_back(std::move(column));
    }
  }
  if (!id) {
    if (!deducedId) {
      LogE(Format("Field '{0}' ignored: No field marked as \"{1}\" or named {2} found in any field of '{3}'", list,
                  kIdMark, kNamesForDeducedIdField, rowType.Name));
      return nullptr;
    }
    id = deducedId;
    // The deduced id is already among the data columns and has to leave them, or the row would
    // list it twice.
    std::erase_if(data, [&](const ColumnDescriptor& column) { return column.DataField == id->DataField; });
  }
  // Rows and elements are matched by id, so a null must never be taken as a valid one.
  if (id->AllowsNullAsDefault) {
    LogE(Format("Ignoring attribute 'TableMappingAllowNullAttribute' for id '{0}' in '{1}': Ids cannot be null",
                id->DataField->Name, rowType.Name));
    id->AllowsNullAsDefault = false;
  }
  return std::make_shared<RowDescriptor>(std::move(*id), std::move(data));
}

TableMappingOptionsAttribute OptionsOf(const Type& configType) {
  const auto* options = configType.Mark<TableMappingOptionsAttribute>();
  if (!options) return {};
  // SingleDocument forces every table into the named document, which is impossible without a name.
  // The defaults returned instead let each table find its own document.
  if (!options->SingleDocument || !options->Document.empty()) return *options;
  LogE(Format("Ignored 'SingleDocument' marked in type '{0}' because 'Document' is null", configType.Name));
  return {};
}

}  // namespace

void* ColumnDescriptor::SlotIn(const Type& rowType, void* row) const {
  return SlotOf(*DataField, rowType, row);
}

std::unique_ptr<TabularConfig> TableDescriptor::GetTabularConfig(BaseGameConfig& config) const {
  const Type& root = Type::Of(config);
  const Type::ReferenceAccess& reference = *GameConfigField->Of().Reference;
  // The reference is read anew on each call, so the descriptor follows a subconfig that has been
  // replaced. The list returned works on memory inside this configuration and must not outlive it.
  Engine::Object* subconfig = reference.Get(SlotOf(*GameConfigField, root, root.Address(&config)));
  if (!subconfig) return nullptr;
  const Type& declared = reference.Target();
  const Type& type = GameSubconfigField->Of();
  // The list field was found in the type that the reference declares, so the address must be that
  // of the same type, even if the object is of a derived one.
  void* list = SlotOf(*GameSubconfigField, declared, declared.Address(subconfig));
  // These are the two kinds of list that TryGetListFieldElementType accepts, so a field that is
  // not a List here is a ListBaseConfig.
  if (type.List) return std::make_unique<TabularIListConfig>(*type.List, list);
  return std::make_unique<TabularListBaseConfig>(
      *static_cast<ListBaseConfig<>*>(type.Upcast(Type::Of<ListBaseConfig<>>(), list)));
}

ConfigDescriptor::ConfigDescriptor(const Type& gameConfigType, TableMappingMode defaultMode) {
  const TableMappingOptionsAttribute options = OptionsOf(gameConfigType);
  // Lives only during construction; the tables keep the row descriptors alive through their shared
  // pointers.
  RowDescriptors rows;
  for (const Type::Field* configField : Reflection::GetSerializeFieldsOfType<BaseConfig>(gameConfigType)) {
    if (!configField->Of().Reference) continue;  // held by value: no configuration object of its own
    const auto* configMark = configField->Mark<TableMappingAttribute>();
    // An unmarked subconfig gets an empty mark, which adds no names and no mode to the choices
    // below.
    const TableMappingAttribute general = configMark ? *configMark : TableMappingAttribute();
    for (const Type::Field* field : Reflection::GetSerializeFieldsIn(configField->Of().Reference->Target())) {
      const auto* mark = field->Mark<TableMappingAttribute>();
      // Unmarked fields are skipped without a message, and so are marked fields that are not
      // lists.
      const Type* rowType = mark ? TryGetListFieldElementType(*field) : nullptr;
      if (!rowType) continue;
      // The mark nearest to the list wins: its own, then that of its subconfig, then the type's
      // options, then the field name. With an empty mark on the list and "shop" on the subconfig,
      // the document is "shop". SingleDocument overrides them all.
      const std::string document = options.SingleDocument
                                       ? options.Document
                                       : FirstNotEmpty({mark->Document, general.Document, options.Document,
                                                        StringUtils::ToCamelCase(configField->Name)});
      const std::string table = FirstNotEmpty({mark->Section, general.Section, StringUtils::ToCamelCase(field->Name)});
      // The first list to claim a table keeps it. The name must be unique only within its
      // document.
      if (const DocumentDescriptor* known = _documents.Find(document); known && known->contains(table)) {
        LogE(Format("Field '{0}' ignored: Table name '{1}' already added", field->Name, table));
        continue;
      }
      const TableMappingMode mode = mark->Mode.value_or(general.Mode.value_or(defaultMode));
      // The mode is part of the key because it decides whether unmarked fields become columns. A
      // failed attempt leaves a null entry, so the next list with the same key tries again and
      // logs its own error.
      RowPointer& row = rows[{rowType, mode}];
      if (!row) row = MakeRowDescriptor(*field, *rowType, mode);
      if (!row) {
        LogE(Format("Field '{0}' ignored: Could not create table descriptor for type '{1}'", field->Name,
                    rowType->Name));
        continue;
      }
      // Without marks, table "items" of document "shop" gets "Assets/GameData/Config/shop/items".
      const std::string folder =
          FirstNotEmpty({mark->AssetsFolder, general.AssetsFolder, "Assets/GameData/Config/" + document + "/" + table});
      // The document's entry is created only now, so a document whose tables were all rejected
      // does not appear in the map.
      _documents[document].Set(table, {configField, field, row, mode, folder});
    }
  }
}

std::vector<std::string> ConfigDescriptor::AllConfigNames() const {
  std::vector<std::string> names;
  for (const auto& [document, tables] : _documents) {
    for (const auto& [table, descriptor] : tables) names.push_back(document + "." + table);
  }
  return names;
}

}  // namespace Veltrane
