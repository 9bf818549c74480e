#pragma once

#include "framework/platform/locale/manager/localization_manager_base.h"

namespace Veltrane {

class IAppEvents;
class IAttrStorage;
class IBackendEnvironment;
class LocalizationDownloader;
enum class EnvironmentType;

/// Loads its language as it is made: the packaged texts, and over them those that were downloaded, which may be older
/// than the build and lack some. Once the game has loaded, it downloads a language before it loads it. A load that fails
/// leaves the texts as they were.
class LocalizationManager final : public LocalizationManagerBase {
 public:
  static void Describe(Engine::TypeBuilder<LocalizationManager>& type);

  void SetCurrentLanguage(const std::string& lang) override;
  Veltrane::Localization& Localization() const override { return *_localization; }
  Availability LanguagesInBundle() const override;
  Availability LanguagesInCache() const override;
  void DownloadSupportedLanguages(Engine::Action finish) override;
  /// Loads the language again, and once the game has loaded, downloads it first: for when a connection is back.
  void UpdateCurrentLanguage();
  void Dispose() override;

 private:
  void Init();
  EnvironmentType RuntimeEnvironment() const;
  void UpdateDefaultLanguage();
  std::optional<std::string> LoadSelectedLanguage() const;
  void SaveSelectedLanguage(const std::string& lang);
  void OnGameWasLoaded();
  void LoadCurrentLanguage();
  bool LoadLocalizationData(Veltrane::Localization& locale, const std::string& lang);
  // Null when the file is missing or broken
  std::optional<Veltrane::Localization::Table> ReadCachedTable(const std::string& lang);
  std::optional<Veltrane::Localization::Table> ReadPackagedTable(const std::string& lang);
  void OnLanguagesLoaded(const Engine::Action& finish);

  bool _running = false;
  std::vector<std::string> _reported;  // languages whose packaged file was found wanting
  IAttrStorage* _storage = nullptr;
  IBackendEnvironment* _backendEnvironment = nullptr;
  Engine::Ref<IAppEvents> _appEvents;
  LocalizationDownloader* _localizationDownloader = nullptr;
  Veltrane::Localization* _localization = nullptr;
};

}  // namespace Veltrane
