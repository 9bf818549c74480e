#pragma once

#include "framework/platform/locale/contracts.h"
#include "framework/platform/locale/languages_mapping.h"

namespace Veltrane {

class IDeviceInfo;

/// The choice of language, apart from where its texts come from.
class LocalizationManagerBase : public Engine::Object, public ILocalizationManager {
 public:
  static constexpr const char* LanguageSettingsKey = "CurrentLanguage";
  static void Describe(Engine::TypeBuilder<LocalizationManagerBase>& type);

  /// That of English for an unknown identifier.
  static CultureInfo GetCultureInfo(std::string_view lang);

  bool UseAlwaysDeviceLanguage() const override { return _useAlwaysDeviceLanguage; }
  void SetUseAlwaysDeviceLanguage(bool always) { _useAlwaysDeviceLanguage = always; }
  const LanguagesMapping::Fallbacks& ConfiguredFallbackLanguages() const override {
    return _mapping->ConfiguredFallbackLanguages();
  }
  const std::vector<std::string>& SupportedLanguages() const override { return _mapping->SupportedLanguages(); }
  std::string GetFallback(const std::string& lang) const override { return _mapping->GetFallback(lang); }
  const std::string& CurrentLanguage() const override { return _currentLanguage; }
  const std::string& SelectedLanguage() const override { return _selectedLanguage; }
  const CultureInfo& CurrentCultureInfo() const override { return _currentCultureInfo; }
  const CultureInfo& SelectedCultureInfo() const override { return _selectedCultureInfo; }
  const Tables& Locales() const override { return _locales; }
  Engine::Event<>& Loaded() override { return _loaded; }
  Engine::Event<>& LoadFailed() override { return _loadFailed; }

 protected:
  /// Selects a language, the device's for an empty text, and returns the one that stands in for it; at worst English.
  std::string GetSupportedLanguage(std::string lang);

  LanguagesMapping* _mapping = nullptr;
  Tables _locales;
  std::string _currentLanguage, _selectedLanguage;

 private:
  IDeviceInfo* _deviceInfo = nullptr;
  Engine::Event<> _loaded, _loadFailed;
  CultureInfo _currentCultureInfo, _selectedCultureInfo;
  bool _useAlwaysDeviceLanguage = false;
};

}  // namespace Veltrane
