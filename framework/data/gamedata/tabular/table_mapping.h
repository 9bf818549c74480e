#pragma once

#include "engine/object/ordered_map.h"
#include "framework/data/gamedata/tabular/config_descriptor.h"
#include "framework/data/gamedata/tabular/remote_document_data.h"

namespace Veltrane {

/// Brings tables that are edited at the backend into the configuration:
///
///   const ConfigDescriptor tables(Engine::Type::Of(config), TableMappingMode::UpdateValues);
///   TableMapping::ModifyValues(tables, TableMapping::ReadRemoteConfigTables(tables, payload), config);
class TableMapping {
 public:
  using Documents = Engine::OrderedMap<std::string, RemoteDocumentData>;

  /// What is described among the backend's documents, which are {"document": {"table": [{"column": cell}]}}. Rows
  /// without an id are left out. Throws when a table has two of one id.
  static Documents ReadRemoteConfigTables(const ConfigDescriptor& tables, const AttrDic& configs);

  /// A table is applied whole, or not at all when one of its cells does not fit. All are tried; then the first failure
  /// is thrown.
  static void ModifyValues(const ConfigDescriptor& tables, const Documents& documents, BaseGameConfig& config);
};

}  // namespace Veltrane
