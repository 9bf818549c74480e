#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object/ordered_map.h"
#include "engine/object/text.h"
#include "engine/object/type.h"

namespace Veltrane {

class Error;

/// The texts of one language, by key. The bound one always holds the current language.
///
/// A missing key yields the caller's default, else the key itself.
class Localization final : public Engine::Object {
 public:
  /// Decorations of every text, for those who check screens.
  enum class Options {
    None,
    ShowKeys,                // "fr<key>"
    ShowPlaceholderMarkers,  // "!text!" where the translation is missing
    ShowPadding              // the widest letter, 30% more of it
  };

  /// The description of each is its identifier ("en", "zh-Hans"), which is what gets stored, sent and used in file names.
  enum class LanguageCode {
    EnglishIdentifier,
    SpanishIdentifier,
    GermanIdentifier,
    FrenchIdentifier,
    TurkishIdentifier,
    ItalianIdentifier,
    PortugueseIdentifier,
    RussianIdentifier,
    JapaneseIdentifier,
    KoreanIdentifier,
    SimplifiedChineseServerIdentifier,
    TraditionalChineseServerIdentifier,
    DutchIdentifier,
    IndonesianIdentifier,
    BrasilianIdentifier = 31,
    GalicianIdentifier,
    BasqueIdentifier,
    CatalanIdentifier,
    SimplifiedChineseIdentifier,
    TraditionalChineseIdentifier,
    SimplifiedChineseIdentifierCountry,
    TraditionalChineseIdentifierCountry,
    TraditionalHongKongChineseIdentifierCountry
  };
  struct LanguageSupported {
    static void Describe(Engine::TypeBuilder<LanguageSupported>& type);
    LanguageCode Language{};
  };
  struct LanguageFallback {
    static void Describe(Engine::TypeBuilder<LanguageFallback>& type);
    LanguageCode Selected{}, Fallback{};
  };
  using Table = Engine::OrderedMap<std::string, std::string>;

  /// The name of a language's culture; empty for one that has none.
  static std::string_view CultureInfoIdentifier(LanguageCode language);

  Options FormatOptions = Options::None;
  std::string Language;

  std::string Get(std::string_view key, std::string_view defaultString = {}) const;
  /// False when the text is only a stand-in for a missing one.
  bool Get(std::string_view key, std::string& localizedString, std::string_view defaultString) const;
  /// The text for the player that an error names; the default for success and for an error without one.
  std::string Get(const Error* err, std::string_view defaultString) const;

  /// The text with its {0}, {1} filled in. A placeholder that does not fit stays as it is written.
  template <class... Params>
  std::string GetWithParams(std::string_view key, const Params&... params) const {
    return Engine::Format(Get(key), params...);
  }
  /// The same, with each parameter looked up as a key first.
  template <class... Params>
  std::string GetWithLocalizedParams(std::string_view key, const Params&... params) const {
    return GetWithParams(key, Get(Engine::FormatValue(params).ToString())...);
  }

  const Table& Strings() const { return _strings; }
  void SetStrings(Table strings) { _strings = std::move(strings); }
  bool ContainsKey(std::string_view key) const { return _strings.contains(key); }
  void Set(std::string key, std::string value) { _strings.Set(std::move(key), std::move(value)); }
  /// Equal keys are overwritten.
  void Add(const Localization& other);
  void Clear() { _strings.clear(); }

  std::string ToString() const;

 private:
  Table _strings;
};

void Describe(Engine::EnumBuilder<Localization::LanguageCode>& values);

}  // namespace Veltrane
