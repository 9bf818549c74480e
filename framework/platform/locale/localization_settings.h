#pragma once

#include "framework/core/settings/build_time_settings.h"
#include "framework/platform/locale/localization.h"
#include "framework/platform/locale/location_data.h"

namespace Veltrane {

/// The languages of a build, and where their texts come from.
struct LocalizationParameters {
  static constexpr const char* DefaultBundleDir = "localization";
  static void Describe(Engine::TypeBuilder<LocalizationParameters>& type);
  static std::vector<Localization::LanguageSupported> DefaultSupportedLanguages();
  static std::vector<Localization::LanguageFallback> DefaultConfiguredFallbackLanguages();

  void ResetFallbackLanguagesToDefault() { ConfiguredFallbackLanguages = DefaultConfiguredFallbackLanguages(); }

  std::vector<Localization::LanguageSupported> SupportedLanguages = DefaultSupportedLanguages();
  std::vector<Localization::LanguageFallback> ConfiguredFallbackLanguages = DefaultConfiguredFallbackLanguages();
  std::string BundleDir = DefaultBundleDir;  // of the packaged tables, below what the build made

  // The translation service; without its address nothing is downloaded
  std::string BaseUrl;
  std::string ProjectId;
  std::vector<EnvironmentData> EnvironmentsData;
};

class LocalizationSettings final : public BuildTimeSettings {
 public:
  static void Describe(Engine::TypeBuilder<LocalizationSettings>& type);
  LocalizationParameters Parameters;
};

}  // namespace Veltrane
