#pragma once

#include <memory>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "engine/object/ordered_map.h"
#include "framework/gamedata/config/table_mapping_attributes.h"

namespace Veltrane {

class BaseGameConfig;
class TabularConfig;

/// A column, and the field of a row that it fills.
struct ColumnDescriptor {
  const Engine::Type::Field* DataField;
  std::string ColumnName;
  bool AllowsNullAsDefault;

  /// The address of its value in a row.
  void* SlotIn(const Engine::Type& rowType, void* row) const;
};

/// The columns of a row: its id, then the others in the order of their fields.
class RowDescriptor {
 public:
  RowDescriptor(ColumnDescriptor id, std::vector<ColumnDescriptor> data) : _columns(std::move(data)) {
    _columns.insert(_columns.begin(), std::move(id));
  }
  const ColumnDescriptor& Id() const { return _columns[0]; }
  std::span<const ColumnDescriptor> Data() const { return std::span(_columns).subspan(1); }
  auto begin() const { return _columns.begin(); }
  auto end() const { return _columns.end(); }

 private:
  std::vector<ColumnDescriptor> _columns;
};

/// A table, and the list of the configuration that it fills.
struct TableDescriptor {
  const Engine::Type::Field* GameConfigField;     // refers to the list's owner
  const Engine::Type::Field* GameSubconfigField;  // the list within that owner
  std::shared_ptr<const RowDescriptor> Row;
  TableMappingMode Mode;
  std::string AssetsFolder;

  /// That list in a configuration; null when its owner is missing.
  std::unique_ptr<TabularConfig> GetTabularConfig(BaseGameConfig& config) const;
};

/// Tables by their names.
using DocumentDescriptor = Engine::OrderedMap<std::string, TableDescriptor>;

/// Maps the backend's documents and tables to a game configuration class, based on its marks. Invalid marks are logged
/// and skipped.
class ConfigDescriptor {
 public:
  ConfigDescriptor() = default;
  /// `defaultMode` applies to tables whose marks set no mode.
  ConfigDescriptor(const Engine::Type& gameConfigType, TableMappingMode defaultMode);

  const Engine::OrderedMap<std::string, DocumentDescriptor>& Documents() const { return _documents; }
  /// Each table as "document.table".
  std::vector<std::string> AllConfigNames() const;

 private:
  Engine::OrderedMap<std::string, DocumentDescriptor> _documents;
};

}  // namespace Veltrane
