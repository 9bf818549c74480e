/*
 * Turns the configured language codes into identifiers and settles which supported language serves
 * each one. The constructor does this in three passes that rely on their order, and later calls
 * only look up the result.
 */
#include "framework/platform/locale/languages_mapping.h"

#include <algorithm>

#include "framework/util/types/enum_utils.h"

namespace Veltrane {

LanguagesMapping::LanguagesMapping(std::span<const Localization::LanguageFallback> fallbacks,
                                   std::span<const Localization::LanguageSupported> supported) {
  constexpr const char* kDuplicated = "Language duplicated. Remove it from your settings.";
  for (const auto& [language] : supported) {
    const std::string id = EnumUtils::GetDescription(language);
    if (std::ranges::count(_supported, id)) throw std::invalid_argument(kDuplicated);
    _supported.push_back(id);
  }
  if (_supported.empty()) throw std::invalid_argument("At least one supported language must be provided.");

  for (const auto& [selected, fallback] : fallbacks) {
    const std::string from = EnumUtils::GetDescription(selected), to = EnumUtils::GetDescription(fallback);
    if (_fallbacks.contains(from)) throw std::invalid_argument(kDuplicated);
    // A pair whose target is not supported is dropped: with only en supported, ca to es goes, and
    // GetFallback("ca") yields en.
    if (std::ranges::count(_supported, to)) _fallbacks.Set(from, to);
  }
  for (const std::string& id : _supported) {
    // A configured pair wins over the language itself: with pt and br supported and pt set to br,
    // only br is downloadable.
    if (!_fallbacks.contains(id)) _fallbacks.Set(id, id);
    if (!std::ranges::count(_downloadable, GetFallback(id))) _downloadable.push_back(GetFallback(id));
  }
}

const std::string& LanguagesMapping::GetFallback(std::string_view lang) const {
  const std::string* found = FindFallback(lang);
  // The list has a first element because the constructor refuses an empty one.
  return found ? *found : _supported.front();
}

}  // namespace Veltrane
