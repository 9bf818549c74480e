#pragma once

#include <optional>
#include <string>

#include "engine/object/type.h"

namespace Veltrane {

/// How a table's rows are applied to its list.
enum class TableMappingMode {
  UpdateValues = 0,      // update elements with matching ids; marked fields are columns
  OverwriteElements = 1  // replace all elements; every field is a column unless discarded
};
inline void Describe(Engine::EnumBuilder<TableMappingMode>& values) {
  using enum TableMappingMode;
  values.Values<UpdateValues, OverwriteElements>();
}

// Marks that map the backend's tables to the configuration. A game configuration field that refers to an object is a
// document, each marked list of that object a table, each element a row. Names left empty are derived from the field
// names:
//
//   struct Tier : BaseConfig {
//     static void Describe(Engine::TypeBuilder<Tier>& type) {
//       type.Base<BaseConfig>()
//           .Field("Id", &Tier::Id, TableMappingIdAttribute())              // column "id"
//           .Field("WordCount", &Tier::WordCount, TableMappingFieldAttribute());  // column "word_count"
//     }
//     ...
//   type.Field("Tiers", &BonusConfig::Tiers, TableMappingAttribute{.Mode = TableMappingMode::OverwriteElements});

/// On the class of the game configuration.
struct TableMappingOptionsAttribute {
  bool SingleDocument = false;  // all tables belong to Document
  std::string Document = {};
};

/// On a list. On the game configuration's field it only gives defaults to that object's marked lists.
struct TableMappingAttribute {
  std::string Document = {};
  std::string Section = {};  // the table's name
  std::optional<TableMappingMode> Mode = {};
  std::string AssetsFolder = {};
};

// On the fields of a row
struct TableMappingIdAttribute {
  std::string Column = {};
};
struct TableMappingFieldAttribute {
  std::string Column = {};
};
struct TableMappingDiscardFieldAttribute {};
/// A missing value clears the field, which must be an optional or a reference.
struct TableMappingAllowNullAttribute {};

}  // namespace Veltrane
