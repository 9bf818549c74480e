/*
 * Turns attribute trees into JSON text and back, keeping the text in the engine's preferences
 * under the prefixed key. Save flushes after its write, while Remove leaves its change waiting for
 * a later flush.
 */
#include "framework/data/storage/prefs_attr_storage.h"

#include "engine/files/preferences.h"
#include "framework/data/attr/json_attr_parser.h"
#include "framework/data/attr/json_attr_serializer.h"

namespace Veltrane {

using Engine::Preferences;

Attr PrefsAttrStorage::Load(const std::string& key) {
  const std::string text = Preferences::Get().Text(GetKey(key));
  // Empty text never reaches the parser and gives a default Attr.
  return text.empty() ? Attr() : JsonAttrParser::SimpleParse(text);
}

void PrefsAttrStorage::Save(const std::string& key, const Attr& attr) {
  Preferences::Get().SetText(GetKey(key), JsonAttrSerializer().SerializeString(attr));
  Preferences::Get().Flush();
}

void PrefsAttrStorage::Remove(const std::string& key) {
  Preferences::Get().Delete(GetKey(key));
}
bool PrefsAttrStorage::Has(const std::string& key) {
  return Preferences::Get().Has(GetKey(key));
}

}  // namespace Veltrane
