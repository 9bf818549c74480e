/*
 * Converts trees to JSON text and back for keychain items; an item with empty text loads as an
 * empty tree instead of reaching the parser.
 */
#include "framework/extras/data/keychain_attr_storage.h"

#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"

namespace Veltrane {

Attr KeychainAttrStorage::Load(const std::string& key) {
  const std::string text = GetItem(key).Value();
  return text.empty() ? Attr() : JsonAttrParser::SimpleParse(text);
}

void KeychainAttrStorage::Save(const std::string& key, const Attr& attr) {
  GetItem(key).SetValue(JsonAttrSerializer().SerializeString(attr));
}

}  // namespace Veltrane
