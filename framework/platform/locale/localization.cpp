#include "framework/platform/locale/localization.h"

#include "framework/platform/locale/localized_string_formatter.h"
#include "framework/util/error/error.h"

namespace Veltrane {

void Describe(Engine::EnumBuilder<Localization::LanguageCode>& values) {
  using enum Localization::LanguageCode;
  // LanguagesMapping compares these descriptions, not the codes, so each must stay unique: two
  // supported codes that share one would be rejected as duplicates.
  values.Value<EnglishIdentifier>("en")
      .Value<SpanishIdentifier>("es")
      .Value<GermanIdentifier>("de")
      .Value<FrenchIdentifier>("fr")
      .Value<TurkishIdentifier>("tr")
      .Value<ItalianIdentifier>("it")
      .Value<PortugueseIdentifier>("pt")
      .Value<RussianIdentifier>("ru")
      .Value<JapaneseIdentifier>("ja")
      .Value<KoreanIdentifier>("ko")
      .Value<SimplifiedChineseServerIdentifier>("zh")
      .Value<TraditionalChineseServerIdentifier>("tw")
      .Value<DutchIdentifier>("nl")
      .Value<IndonesianIdentifier>("id")
      .Value<BrasilianIdentifier>("br")
      .Value<GalicianIdentifier>("gl")
      .Value<BasqueIdentifier>("eu")
      .Value<CatalanIdentifier>("ca")
      .Value<SimplifiedChineseIdentifier>("zh-Hans")
      .Value<TraditionalChineseIdentifier>("zh-Hant")
      .Value<SimplifiedChineseIdentifierCountry>("zh-CN")
      .Value<TraditionalChineseIdentifierCountry>("zh-TW")
      .Value<TraditionalHongKongChineseIdentifierCountry>("zh-HK");
}

void Localization::LanguageSupported::Describe(Engine::TypeBuilder<LanguageSupported>& type) {
  type.Field("language", &LanguageSupported::Language).Short("language");
}

void Localization::LanguageFallback::Describe(Engine::TypeBuilder<LanguageFallback>& type) {
  type.Field("selected", &LanguageFallback::Selected).Field("fallback", &LanguageFallback::Fallback);
}

std::string_view Localization::CultureInfoIdentifier(LanguageCode language) {
  using enum LanguageCode;
  static constexpr std::pair<LanguageCode, std::string_view> kCultures[] = {
      {EnglishIdentifier, "en-US"},
      {SpanishIdentifier, "es-ES"},
      {GermanIdentifier, "de-DE"},
      {FrenchIdentifier, "fr-FR"},
      {TurkishIdentifier, "tr-TR"},
      {ItalianIdentifier, "it-IT"},
      {PortugueseIdentifier, "pt-PT"},
      {RussianIdentifier, "ru-RU"},
      {JapaneseIdentifier, "ja-JP"},
      {KoreanIdentifier, "ko-KR"},
      {SimplifiedChineseServerIdentifier, "zh-CN"},
      {TraditionalChineseServerIdentifier, "zh-CN"},
      {DutchIdentifier, "nl-NL"},
      {IndonesianIdentifier, "id-ID"},
      {BrasilianIdentifier, "pt-BR"},
      {GalicianIdentifier, "es-ES"},
      {BasqueIdentifier, "es-ES"},
      {CatalanIdentifier, "es-ES"},
      {SimplifiedChineseIdentifier, "zh-CN"},
      {TraditionalChineseIdentifier, "zh-CN"}};
  // The code cannot serve as an index: the values jump from 13 to 31 at BrasilianIdentifier, which
  // is row 14 counted from zero.
  for (const auto& [code, culture] : kCultures) {
    if (code == language) return culture;
  }
  // The three Chinese identifiers with a country have no row and end up here.
  return {};
}

std::string Localization::Get(std::string_view key, std::string_view defaultString) const {
  std::string text;
  Get(key, text, defaultString);
  return text;
}

bool Localization::Get(std::string_view key, std::string& localizedString, std::string_view defaultString) const {
  const std::string* found = _strings.Find(key);
  // An entry that exists but is empty counts as found and stays empty. The default, and after it
  // the key, step in only for an absent entry.
  const std::string_view text = found ? *found : defaultString.empty() ? key : defaultString;
  bool overrideText = false;
  localizedString = LocalizedStringFormatter::Decorate(key, text, FormatOptions, Language, !found, overrideText);
  // ShowKeys makes this true for a missing key as well: with Language "fr", the absent key "ok"
  // gives "fr<ok>" and true.
  return found || overrideText;
}

std::string Localization::Get(const Error* err, std::string_view defaultString) const {
  // An absent key and an empty one are treated alike, and the default is returned here without
  // decorations. The check also makes the dereference below valid.
  if (Error::IsNullOrEmpty(err) || err->ClientLocalize.value_or("").empty()) return std::string(defaultString);
  // The error's own message, if it has one, goes before the caller's default.
  return Get(*err->ClientLocalize, err->ClientMsg.value_or("").empty() ? defaultString : *err->ClientMsg);
}

void Localization::Add(const Localization& other) {
  // Only the texts are merged; Language and FormatOptions stay as they are.
  for (const auto& [key, text] : other._strings) Set(key, text);
}

std::string Localization::ToString() const {
  return Engine::Format("{0} {1} elements)", Engine::NameOf<Localization>(), _strings.size());
}

}  // namespace Veltrane
