/*
 * Unpacks backend structures that may arrive as text and stores table rows with each cell as JSON
 * text, keyed by row id and column name.
 */
#include "framework/gamedata/tabular/remote_document_data.h"

#include <stdexcept>

#include "engine/object/record.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"

namespace Veltrane {

Attr ReadStructure(const Attr& node, const std::string& name) {
  // Structures, nulls and empty values pass unchanged, so callers must expect them.
  if (!node.IsValue() || Attr::IsNullOrEmpty(node)) return node;
  const std::string text = node.ToString();
  // The text "[1,2]" is parsed into a list, while "5" holds no structure and throws.
  if (Engine::RecordReader::Unquote(text).IsNull()) {
    throw std::runtime_error(name + " is neither a list nor an object");
  }
  return JsonAttrParser::SimpleParse(text);
}

void RemoteTableData::Describe(Engine::TypeBuilder<RemoteTableData>& type) {
  type.Field("_idToRowValues", &RemoteTableData::_idToRowValues);
}

void RemoteTableData::Add(const std::string& rowId, const AttrDic& row) {
  if (_idToRowValues.contains(rowId)) throw std::runtime_error("it has two rows " + rowId);
  const JsonAttrSerializer serializer;
  RowDictionary cells;
  // Cells keep their JSON form, so the text abc is stored with its quotes and can later be told
  // from a number.
  for (const auto& [column, value] : row) cells.Set(column, serializer.Serialize(value));
  _idToRowValues.Set(rowId, std::move(cells));
}

void RemoteDocumentData::Describe(Engine::TypeBuilder<RemoteDocumentData>& type) {
  type.Field("_tables", &RemoteDocumentData::_tables);
}

}  // namespace Veltrane
