#include "framework/platform/locale/download/language_file.h"

#include "framework/data/attr/attr_parser.h"
#include "framework/data/attr/stream_reader.h"

namespace Veltrane {

namespace {

/// Translators write line breaks and tabs as two characters.
std::string ExpandBreaks(std::string_view written) {
  std::string text(written);
  for (std::size_t at = 0; (at = text.find('\\', at)) != std::string::npos; ++at) {
    if (text[at + 1] == 'n' || text[at + 1] == 't') text.replace(at, 2, 1, text[at + 1] == 'n' ? '\n' : '\t');
  }
  return text;
}

}  // namespace

void LanguageFile::LoadLocalizationData(IStreamReader& reader, Localization::Table& table) {
  const auto expect = [&reader](StreamToken token) {
    if (reader.Token() != token) throw SerializationError("Unexpected token!");
  };
  const auto readText = [&](StreamToken token) {
    reader.Read();
    expect(token);
    return std::get<std::string_view>(reader.Value());
  };
  if (!reader.Read() || reader.Token() != StreamToken::ArrayStart) throw SerializationError("Expected start of array");
  while (reader.Read() && reader.Token() != StreamToken::ArrayEnd) {
    expect(StreamToken::ObjectStart);
    std::string key(readText(StreamToken::PropertyName));
    std::string text = ExpandBreaks(readText(StreamToken::String));
    reader.Read();
    expect(StreamToken::ObjectEnd);
    table.Set(std::move(key), std::move(text));
  }
}

Localization::Table LanguageFile::Parse(std::string_view json) {
  Localization::Table table;
  JsonStreamReader reader(json);
  LoadLocalizationData(reader, table);
  if (reader.Token() != StreamToken::ArrayEnd) throw SerializationError("Unexpected token!");  // cut off
  return table;
}

}  // namespace Veltrane
