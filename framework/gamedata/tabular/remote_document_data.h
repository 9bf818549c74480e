#pragma once

#include <string>

#include "engine/object/type.h"
#include "framework/data/attr/attr.h"
#include "framework/util/collections/enjin_serialized_dictionary.h"

namespace Veltrane {

/// A document, table, row or record of the backend, which may stand as text. Throws on any other plain value, which would
/// count as an empty one.
Attr ReadStructure(const Attr& node, const std::string& name);

/// A backend row: each cell's JSON text by column name.
using RowDictionary = EnjinSerializedDictionary<std::string, std::string>;

/// Rows by id, in the backend's order.
class RemoteTableData {
 public:
  static void Describe(Engine::TypeBuilder<RemoteTableData>& type);
  /// Throws on a duplicate id.
  void Add(const std::string& rowId, const AttrDic& row);
  const RowDictionary* TryGet(const std::string& rowId) const { return _idToRowValues.Find(rowId); }
  auto begin() const { return _idToRowValues.begin(); }
  auto end() const { return _idToRowValues.end(); }

 private:
  EnjinSerializedDictionary<std::string, RowDictionary> _idToRowValues;
};

/// Tables by their names, as they came from the backend and as they are saved.
class RemoteDocumentData {
 public:
  static void Describe(Engine::TypeBuilder<RemoteDocumentData>& type);
  void Add(const std::string& name, RemoteTableData table) { _tables.Set(name, std::move(table)); }
  const RemoteTableData* TryGet(const std::string& name) const { return _tables.Find(name); }

 private:
  EnjinSerializedDictionary<std::string, RemoteTableData> _tables;
};

}  // namespace Veltrane
