#pragma once

#include "engine/object/event.h"
#include "framework/platform/locale/culture_info.h"
#include "framework/platform/locale/localization.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

/// Decides which language the game shows and keeps its texts loaded. Languages are named by identifier: "en".
class ILocalizationManager : public virtual IDisposable {
 public:
  using Tables = Engine::OrderedMap<std::string, std::shared_ptr<Veltrane::Localization>>;
  using Availability = Engine::OrderedMap<std::string, bool>;

  /// True: the player's choice is not stored, and labels are not rendered again when a language loads.
  virtual bool UseAlwaysDeviceLanguage() const = 0;
  virtual const Engine::OrderedMap<std::string, std::string>& ConfiguredFallbackLanguages() const = 0;
  virtual const std::vector<std::string>& SupportedLanguages() const = 0;

  /// The language that is shown.
  virtual const std::string& CurrentLanguage() const = 0;
  /// Shows that language or its stand-in; an empty text stands for the device's. Loaded tells when it is there.
  virtual void SetCurrentLanguage(const std::string& lang) = 0;
  /// The language that was asked for, supported or not.
  virtual const std::string& SelectedLanguage() const = 0;
  virtual const CultureInfo& CurrentCultureInfo() const = 0;
  virtual const CultureInfo& SelectedCultureInfo() const = 0;

  /// The texts of the current language: always the same object, refilled.
  virtual Veltrane::Localization& Localization() const = 0;
  virtual const Tables& Locales() const = 0;
  virtual Engine::Event<>& Loaded() = 0;
  virtual Engine::Event<>& LoadFailed() = 0;

  virtual Availability LanguagesInBundle() const = 0;
  virtual Availability LanguagesInCache() const = 0;
  virtual std::string GetFallback(const std::string& lang) const = 0;
  /// Downloads every language and adds its table to Locales.
  virtual void DownloadSupportedLanguages(Engine::Action finish) = 0;
};

}  // namespace Veltrane
