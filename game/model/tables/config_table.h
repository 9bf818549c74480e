#pragma once

#include <string>

#include "framework/gamedata/config/list_base_config.h"
#include "framework/gamedata/config/table_mapping_attributes.h"
#include "framework/util/collections/identified_item_reference.h"

namespace Zelkin {

/// A row of a ConfigTable.
class ConfigRow : public Veltrane::BaseConfig, public Veltrane::IIdentifiedItem {
 public:
  static void Describe(Engine::TypeBuilder<ConfigRow>& type);

  std::string Id;
  std::string GetId() const override { return Id; }

 protected:
  /// The mark of a field that a table of the backend fills.
  using Column = Veltrane::TableMappingFieldAttribute;
};

/// A part of the configuration that is one list of rows, in a file of its own. The loader needs an identifier for the
/// table, its list and every row; they are derived from the file's name and the ids of the rows.
class ConfigTable : public Veltrane::BaseConfig {
 public:
  static void Describe(Engine::TypeBuilder<ConfigTable>& type);
  void OnLoaded() override;

 protected:
  /// The mark of the list. gamedata/loader.json says what a table of the backend does to it.
  using Table = Veltrane::TableMappingAttribute;
};

}  // namespace Zelkin
