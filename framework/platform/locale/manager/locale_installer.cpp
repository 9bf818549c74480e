/*
 * Binds the texts, their manager and the downloader in the container. The values come from two
 * places: this installer's Settings give the device-language switch and the timeout, the
 * LocalizationSettings asset gives the languages, paths and addresses. Initialize then resolves
 * the manager, which has it load its first language.
 */
#include "framework/platform/locale/manager/locale_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/platform/locale/download/localization_downloader.h"
#include "framework/platform/locale/localization_settings.h"
#include "framework/platform/locale/manager/localization_manager.h"

namespace Veltrane {

void LocaleInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useAlwaysDeviceLanguage", &SettingsData::UseAlwaysDeviceLanguage)
      .Field("downloadTimeout", &SettingsData::DownloadTimeout);
}

void LocaleInstaller::Describe(Engine::TypeBuilder<LocaleInstaller>& type) {
  type.Base<Installer>()
      .Mark(InstallerUsage{InstallerOptions::ForceGlobal})
      .Field("settings", &LocaleInstaller::Settings);
}

void LocaleInstaller::InstallBindings(IBindingContainer& container) {
  const auto asset = BuildTimeSettings::Load<LocalizationSettings>();
  // Without the asset the default parameters stand in, so the bindings below are made all the
  // same.
  const LocalizationParameters parameters = asset ? asset->Parameters : LocalizationParameters();

  Bind<IInitializable>(container).ToInstance(this);
  Bind<Localization>(container).ToSingle<Localization>();
  // The manager's own switch starts as false. UpdateDefaultLanguage reads it to decide whether a
  // stored language counts, so it has to be set by then.
  Bind<LocalizationManager>(container).ToSingle<LocalizationManager>(
      [always = Settings.UseAlwaysDeviceLanguage](IResolutionContainer&, LocalizationManager& manager) {
        manager.SetUseAlwaysDeviceLanguage(always);
      });
  Bind<ILocalizationManager>(container).ToLookup<LocalizationManager>();
  // The parameters are captured by value, here and for the downloader, since the methods may run
  // when this function's locals are gone.
  Bind<LanguagesMapping>(container).ToMethod([parameters] {
    return std::make_shared<LanguagesMapping>(parameters.ConfiguredFallbackLanguages, parameters.SupportedLanguages);
  });
  Bind<LocalizationDownloader>(container).ToMethod([parameters, timeout = Settings.DownloadTimeout] {
    const auto downloader = std::make_shared<LocalizationDownloader>(parameters.BundleDir);
    downloader->Location = {parameters.BaseUrl, parameters.ProjectId, parameters.EnvironmentsData};
    downloader->Timeout = timeout;
    return downloader;
  });
  Bind<IDisposable>(container).ToLookup<ILocalizationManager>();
}

void LocaleInstaller::Initialize(IResolutionContainer& container) {
  Resolve<ILocalizationManager>(container);  // fills the table for those who ask for nothing but Localization
}

}  // namespace Veltrane
