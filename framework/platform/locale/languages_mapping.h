#pragma once

#include "framework/platform/locale/localization.h"

namespace Veltrane {

/// Which of the supported languages stands in for each language that the game knows. All are identifiers.
class LanguagesMapping final : public Engine::Object {
 public:
  using Fallbacks = Engine::OrderedMap<std::string, std::string>;

  /// Throws std::invalid_argument for a language that is listed twice, and when none is supported.
  LanguagesMapping(std::span<const Localization::LanguageFallback> fallbacks,
                   std::span<const Localization::LanguageSupported> supported);

  const std::vector<std::string>& SupportedLanguages() const { return _supported; }
  const Fallbacks& ConfiguredFallbackLanguages() const { return _fallbacks; }
  /// Those that have a table of their own.
  const std::vector<std::string>& DownloadableLanguagesList() const { return _downloadable; }

  /// Null for a language that has no stand-in.
  const std::string* FindFallback(std::string_view lang) const { return _fallbacks.Find(lang); }
  /// The first supported language for such a one.
  const std::string& GetFallback(std::string_view lang) const;

 private:
  std::vector<std::string> _supported, _downloadable;
  Fallbacks _fallbacks;
};

}  // namespace Veltrane
