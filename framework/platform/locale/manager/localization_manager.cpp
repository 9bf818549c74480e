/*
 * Fills the shared Localization table with the current language and tells listeners through Loaded
 * or LoadFailed. As it is made, the manager picks the stored language or the device's and reads it
 * from files. The game-loaded event switches _running on, and from then on a change of language
 * goes through the downloader, which calls back into LoadCurrentLanguage. _locales lists the
 * tables by language, with the shared one under the current language and separate ones for the
 * others.
 */
#include "framework/platform/locale/manager/localization_manager.h"

#include <algorithm>

#include "framework/core/appevents/app_events.h"
#include "framework/core/environment/backend_environment.h"
#include "framework/core/storage/storage_installer.h"
#include "framework/data/storage/files/file_utils.h"
#include "framework/platform/locale/download/language_file.h"
#include "framework/platform/locale/download/localization_downloader.h"
#include "framework/util/log/guarded.h"
#include "framework/util/log/log.h"
#include "framework/util/time/time_utils.h"

namespace Veltrane {

void LocalizationManager::Describe(Engine::TypeBuilder<LocalizationManager>& type) {
  type.Base<LocalizationManagerBase>()
      .Required(&LocalizationManager::_storage, StorageInstaller::PersistentTag)
      .Required(&LocalizationManager::_backendEnvironment)
      .Required(&LocalizationManager::_appEvents)
      .Required(&LocalizationManager::_localizationDownloader)
      .Required(&LocalizationManager::_localization)
      .Initializer(&LocalizationManager::Init)
      .Initializer(&LocalizationManager::UpdateDefaultLanguage);
}

// Both the event and TimeUtils now hold a callback into this manager, which Dispose takes back.
void LocalizationManager::Init() {
  _appEvents->GameWasLoaded().Add(0, Engine::Method<&LocalizationManager::OnGameWasLoaded>(this));
  TimeUtils::SetUnitTexts(Engine::Tied(this, [this](const std::string& key, const std::string& defaultText) {
    return _localization->Get(key, defaultText);
  }));
}

EnvironmentType LocalizationManager::RuntimeEnvironment() const {
  return _backendEnvironment->Environment().Type;
}

// _appEvents also marks that the manager is still attached, so a second call ends at the null
// check. With _running off, a later UpdateCurrentLanguage reads the files and starts no download.
void LocalizationManager::Dispose() {
  _running = false;
  if (!_appEvents) return;
  _appEvents->GameWasLoaded().Remove(Engine::Method<&LocalizationManager::OnGameWasLoaded>(this));
  _appEvents = nullptr;
  TimeUtils::SetUnitTexts(nullptr);
}

void LocalizationManager::UpdateDefaultLanguage() {
  if (const auto stored = LoadSelectedLanguage()) {
    GetSupportedLanguage(*stored);  // for its cultures
    // The stored name is used as it is, not the language returned above: SetCurrentLanguage had it
    // mapped to a supported one before saving it.
    _currentLanguage = *stored;
  } else {
    _currentLanguage = GetSupportedLanguage("");
  }
  LoadCurrentLanguage();
}

// No stored choice is null, and so is one that cannot be loaded or converted, which is logged. The
// caller then takes the device's language.
std::optional<std::string> LocalizationManager::LoadSelectedLanguage() const {
  if (UseAlwaysDeviceLanguage()) return std::nullopt;
  try {
    const auto lang = _storage->Load(LanguageSettingsKey).ToValue<std::string>();
    if (Engine::StaysInside(lang)) return lang;  // it names a file
  } catch (const std::exception&) {
    LogX(std::current_exception());
  }
  return std::nullopt;
}

void LocalizationManager::SaveSelectedLanguage(const std::string& lang) {
  if (!UseAlwaysDeviceLanguage()) _storage->Save(LanguageSettingsKey, lang);
}

// The comparison comes after the mapping. If "de" is current and "de-AT" falls back to "de",
// nothing is saved or loaded again, though the selected language and its culture have changed.
void LocalizationManager::SetCurrentLanguage(const std::string& lang) {
  std::string supported = GetSupportedLanguage(lang);
  if (supported == _currentLanguage) return;
  _currentLanguage = std::move(supported);
  SaveSelectedLanguage(_currentLanguage);
  UpdateCurrentLanguage();
}

void LocalizationManager::OnGameWasLoaded() {
  // Only the first event starts an update; a repeated one finds _running already set.
  if (!std::exchange(_running, true)) UpdateCurrentLanguage();
}

void LocalizationManager::UpdateCurrentLanguage() {
  if (!_running) return LoadCurrentLanguage();
  // The callback reads _currentLanguage when it runs, so if the language changes during a
  // download, the newer one is loaded.
  _localizationDownloader->DownloadLocalization(_currentLanguage, RuntimeEnvironment(),
                                                Engine::Method<&LocalizationManager::LoadCurrentLanguage>(this));
}

void LocalizationManager::LoadCurrentLanguage() {
  if (!LoadLocalizationData(*_localization, _currentLanguage)) return LoadFailed().Raise();
  // The shared table no longer holds the language that it was listed under.
  const auto former =
      std::ranges::find_if(_locales, [this](const auto& entry) { return entry.second.get() == _localization; });
  // The name is copied because former->first lies in the very entry that is erased.
  if (former != _locales.end()) _locales.erase(std::string(former->first));
  // After a change from "en" to "de" the shared table is listed under "de" and "en" is gone from
  // the list, free to get a table of its own in OnLanguagesLoaded. Loaded comes last, so that
  // listeners find the list up to date.
  _locales.Set(_currentLanguage, Engine::Share(_localization));
  Loaded().Raise();
}

// Lays the downloaded texts over the packaged ones. With a="A", b="B" packaged and a="X", b="",
// c="" downloaded, the result is a="X", b="B", c="": an empty text is taken only where the key is
// new.
bool LocalizationManager::LoadLocalizationData(Veltrane::Localization& locale, const std::string& lang) {
  auto downloaded = ReadCachedTable(lang);
  const bool isPackaged = FileUtils::ExistsFile(_localizationDownloader->GetLocalizationPath(lang));
  // With downloaded texts at hand, a missing packaged file is normal and is not read, which would
  // log an error. With neither, the read is tried so that the failure gets reported.
  auto table = isPackaged || !downloaded ? ReadPackagedTable(lang) : std::nullopt;
  // This return has to come before SetStrings, so that a failed load leaves the old texts in
  // place.
  if (!table && !downloaded) return false;
  locale.SetStrings(table ? std::move(*table) : Localization::Table());
  if (downloaded) {
    for (const auto& [key, text] : *downloaded) {
      if (!text.empty() || !locale.ContainsKey(key)) locale.Set(key, text);  // empty: not translated yet
    }
  }
  locale.Language = lang;
  return true;
}

std::optional<Localization::Table> LocalizationManager::ReadCachedTable(const std::string& lang) {
  const std::string file = _localizationDownloader->FindLocalizationFile(lang, RuntimeEnvironment());
  if (file.empty()) return std::nullopt;
  try {
    // A file that parses to no texts at all counts as broken too, and is deleted below like one
    // that throws.
    if (auto table = LanguageFile::Parse(FileUtils::ReadAllBytes(file)); !table.empty()) return table;
  } catch (const std::exception& error) {
    LogW(Engine::Format("The downloaded texts in {0} cannot be read: {1}", file, error.what()));
  }
  RunGuarded([&] { FileUtils::DeleteFile(file); });  // else its tag would keep a good one from being downloaded
  return std::nullopt;
}

std::optional<Localization::Table> LocalizationManager::ReadPackagedTable(const std::string& lang) {
  const std::string file = _localizationDownloader->GetLocalizationPath(lang);
  try {
    return LanguageFile::Parse(FileUtils::ReadAllBytes(file));
  } catch (const std::exception& error) {
    // Each language is reported once in the life of this manager; otherwise every reload would log
    // the same error again.
    if (std::ranges::count(_reported, lang)) return std::nullopt;
    _reported.push_back(lang);
    LogE(Engine::Format("The texts in {0} cannot be read: {1}", file, error.what()));
    return std::nullopt;
  }
}

void LocalizationManager::DownloadSupportedLanguages(Engine::Action finish) {
  _localizationDownloader->DownloadSupportedLanguages(
      RuntimeEnvironment(), Engine::Tied(this, [this, finish] { OnLanguagesLoaded(finish); }));
}

// Languages already listed are skipped, among them the current one once it has loaded. The others
// get tables of their own, so the texts on show are not touched. One that fails to load is left
// out of the list, and finish is called in either case.
void LocalizationManager::OnLanguagesLoaded(const Engine::Action& finish) {
  for (const std::string& lang : _mapping->DownloadableLanguagesList()) {
    if (_locales.contains(lang)) continue;
    const auto locale = std::make_shared<Veltrane::Localization>();
    if (LoadLocalizationData(*locale, lang)) _locales.Set(lang, locale);
  }
  finish();
}

// Every downloadable language gets an entry, true or false. Only the presence of the file is
// checked, so a broken one still counts as there.
ILocalizationManager::Availability LocalizationManager::LanguagesInBundle() const {
  Availability found;
  for (const std::string& lang : _mapping->DownloadableLanguagesList()) {
    found.Set(lang, FileUtils::ExistsFile(_localizationDownloader->GetLocalizationPath(lang)));
  }
  return found;
}

// The answer holds for the runtime environment alone, as the file is looked up with it.
ILocalizationManager::Availability LocalizationManager::LanguagesInCache() const {
  Availability found;
  for (const std::string& lang : _mapping->DownloadableLanguagesList()) {
    found.Set(lang, !_localizationDownloader->FindLocalizationFile(lang, RuntimeEnvironment()).empty());
  }
  return found;
}

}  // namespace Veltrane
