/*
 * Describes tables and rows to the engine, and derives their identifiers once a table is loaded.
 */
#include "game/model/tables/config_table.h"

namespace Zelkin {

void ConfigRow::Describe(Engine::TypeBuilder<ConfigRow>& type) {
  type.Base<BaseConfig>().Field("Id", &ConfigRow::Id, Veltrane::TableMappingIdAttribute());
}

void ConfigTable::Describe(Engine::TypeBuilder<ConfigTable>& type) {
  type.Base<BaseConfig>();
}

void ConfigTable::OnLoaded() {
  // A table named "shop" with a row "a1" gets the identifiers "shop", "shop.rows" and "shop.a1".
  SetIdentifier(Name);
  for (Veltrane::ListBaseConfig<>* list : GetConfigsListFields()) {
    list->SetIdentifier(Name + ".rows");
    for (const auto& config : list->CastedConfigs()) {
      // Entries that are not a ConfigRow have no Id to build on and are passed over.
      if (auto* row = dynamic_cast<ConfigRow*>(config.get())) row->SetIdentifier(Name + "." + row->Id);
    }
  }
}

}  // namespace Zelkin
