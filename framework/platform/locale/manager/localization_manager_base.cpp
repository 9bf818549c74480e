/*
 * Turns a wanted language, or the device's, into one that the mapping supports.
 * GetSupportedLanguage records the wish and both cultures as it goes, but leaves _currentLanguage
 * for the derived class to set.
 */
#include "framework/platform/locale/manager/localization_manager_base.h"

#include "framework/platform/hardware/device_info.h"
#include "framework/util/types/enum_utils.h"

namespace Veltrane {

void LocalizationManagerBase::Describe(Engine::TypeBuilder<LocalizationManagerBase>& type) {
  type.Required(&LocalizationManagerBase::_deviceInfo).Required(&LocalizationManagerBase::_mapping);
}

CultureInfo LocalizationManagerBase::GetCultureInfo(std::string_view lang) {
  const auto code = EnumUtils::FromDescription<Localization::LanguageCode>(lang);
  return CultureInfo(std::string(Localization::CultureInfoIdentifier(code)));
}

std::string LocalizationManagerBase::GetSupportedLanguage(std::string lang) {
  _selectedLanguage = lang;
  if (lang.empty()) {
    lang = _deviceInfo->Language();
    const std::string country = _deviceInfo->Country();
    _selectedLanguage = country.empty() ? lang : lang + "-" + country;
  }
  _selectedCultureInfo = GetCultureInfo(_selectedLanguage);

  // A device with "pt" and "BR" is looked up as "pt-BR" first and then as "pt". For a language
  // given by name both lookups use the same text.
  const std::string* found = _mapping->FindFallback(_selectedLanguage);
  if (!found) found = _mapping->FindFallback(lang);
  const std::string supported =
      found ? *found : EnumUtils::GetDescription(Localization::LanguageCode::EnglishIdentifier);
  // This culture belongs to the texts shown, the selected one to the wish, so the two can differ.
  _currentCultureInfo = GetCultureInfo(supported);
  return supported;
}

}  // namespace Veltrane
