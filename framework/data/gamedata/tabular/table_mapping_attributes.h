#pragma once

#include <optional>
#include <string>

#include "engine/object/type.h"

namespace Veltrane {

/// What the rows of the backend do with the list that their table fills.
enum class TableMappingMode {
  UpdateValues = 0,      // change the elements that have their ids; all marked fields are columns
  OverwriteElements = 1  // replace all elements; every field is a column unless discarded
};
inline void Describe(Engine::EnumBuilder<TableMappingMode>& values) {
  using enum TableMappingMode;
  values.Values<UpdateValues, OverwriteElements>();
}

// Marks that let the backend's tables fill the configuration. A game configuration's field that refers to an object is
// a document, each marked list of that object a table, an element a row. What a mark leaves empty follows from the
// names of the fields:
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
  bool SingleDocument = false;  // all tables belong to the one below
  std::string Document = {};
};

/// On a list, and for all lists of an object also on the game configuration's field. The list's own mark wins.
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
/// A row without a value empties the field, which is an optional or a reference.
struct TableMappingAllowNullAttribute {};

}  // namespace Veltrane
