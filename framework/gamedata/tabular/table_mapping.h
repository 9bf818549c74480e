#pragma once

#include "engine/object/ordered_map.h"
#include "framework/gamedata/tabular/config_descriptor.h"
#include "framework/gamedata/tabular/remote_document_data.h"

namespace Veltrane {

/// Applies tables edited on the backend to the configuration:
///
///   const ConfigDescriptor tables(Engine::Type::Of(config), TableMappingMode::UpdateValues);
///   TableMapping::ModifyValues(tables, TableMapping::ReadRemoteConfigTables(tables, payload), config);
class TableMapping {
 public:
  using Documents = Engine::OrderedMap<std::string, RemoteDocumentData>;

  /// Extracts the described tables from the backend's {"document": {"table": [{"column": cell}]}}. Skips rows without
  /// an id; throws on a duplicate id, and on a plain value in the place of a table or row.
  static Documents ReadRemoteConfigTables(const ConfigDescriptor& tables, const AttrDic& configs);

  /// A table with an invalid cell is not applied at all. All tables are tried; then the first failure is thrown.
  static void ModifyValues(const ConfigDescriptor& tables, const Documents& documents, BaseGameConfig& config);
};

}  // namespace Veltrane
