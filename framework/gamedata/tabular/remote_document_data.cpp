#include "framework/gamedata/tabular/remote_document_data.h"

#include <stdexcept>

#include "framework/data/attr/json_attr_serializer.h"

namespace Veltrane {

void RemoteTableData::Describe(Engine::TypeBuilder<RemoteTableData>& type) {
  type.Field("_idToRowValues", &RemoteTableData::_idToRowValues);
}

void RemoteTableData::Add(const std::string& rowId, const AttrDic& row) {
  if (_idToRowValues.contains(rowId)) throw std::runtime_error("A table of the backend has two rows " + rowId);
  const JsonAttrSerializer serializer;
  RowDictionary cells;
  for (const auto& [column, value] : row) cells.Set(column, serializer.Serialize(value));
  _idToRowValues.Set(rowId, std::move(cells));
}

void RemoteDocumentData::Describe(Engine::TypeBuilder<RemoteDocumentData>& type) {
  type.Field("_tables", &RemoteDocumentData::_tables);
}

}  // namespace Veltrane
