/*
 * Ties the fields of the localization settings to their names and supplies the language lists that
 * a build starts from.
 */
#include "framework/platform/locale/localization_settings.h"

namespace Veltrane {

void LocalizationParameters::Describe(Engine::TypeBuilder<LocalizationParameters>& type) {
  type.Field("supportedLanguages", &LocalizationParameters::SupportedLanguages)
      .Field("configuredFallbackLanguages", &LocalizationParameters::ConfiguredFallbackLanguages)
      .Field("baseUrl", &LocalizationParameters::BaseUrl)
      .Field("environmentsData", &LocalizationParameters::EnvironmentsData)
      .Field("projectId", &LocalizationParameters::ProjectId)
      .Field("bundleDir", &LocalizationParameters::BundleDir);
}

std::vector<Localization::LanguageSupported> LocalizationParameters::DefaultSupportedLanguages() {
  // LanguagesMapping throws when no language is supported, so this list must keep at least one
  // entry.
  return {{Localization::LanguageCode::EnglishIdentifier}};
}

std::vector<Localization::LanguageFallback> LocalizationParameters::DefaultConfiguredFallbackLanguages() {
  using enum Localization::LanguageCode;
  return {{CatalanIdentifier, SpanishIdentifier},
          {BasqueIdentifier, SpanishIdentifier},
          {GalicianIdentifier, SpanishIdentifier},
          {PortugueseIdentifier, BrasilianIdentifier},
          {TraditionalChineseIdentifier, TraditionalChineseServerIdentifier},
          {TraditionalChineseIdentifierCountry, TraditionalChineseServerIdentifier},
          {TraditionalHongKongChineseIdentifierCountry, TraditionalChineseServerIdentifier},
          {SimplifiedChineseIdentifier, SimplifiedChineseServerIdentifier},
          {SimplifiedChineseIdentifierCountry, SimplifiedChineseServerIdentifier}};
}

void LocalizationSettings::Describe(Engine::TypeBuilder<LocalizationSettings>& type) {
  type.Base<BuildTimeSettings>().Field("parameters", &LocalizationSettings::Parameters);
}

}  // namespace Veltrane
