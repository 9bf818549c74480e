/*
 * Binds the services of the settings screen from the installer's Settings. The bindings capture
 * copies of what they need, so a change to Settings after InstallBindings no longer reaches them.
 * Initialize later resolves the audio manager, which sets the stored sound switches to work.
 */
#include "game/screens/settings/settings_screen_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/vendors/url_customer_support_service.h"

namespace Zelkin {

using Veltrane::IResolutionContainer;

void SettingsScreenInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("audioMixersConfig", &SettingsData::AudioMixersConfig)
      .Field("showOrientationToggle", &SettingsData::ShowOrientationToggle)
      .Field("showSupportButton", &SettingsData::ShowSupportButton)
      .Field("termsOfServiceUrl", &SettingsData::TermsOfServiceUrl)
      .Field("privacyPolicyUrl", &SettingsData::PrivacyPolicyUrl)
      .Field("doNotSellMyInfoUrl", &SettingsData::DoNotSellMyInfoUrl)
      .Field("supportFallbackUrl", &SettingsData::SupportFallbackUrl);
}

void SettingsScreenInstaller::Describe(Engine::TypeBuilder<SettingsScreenInstaller>& type) {
  type.Base<Veltrane::Installer>().Field("settings", &SettingsScreenInstaller::Settings);
}

void SettingsScreenInstaller::InstallBindings(Veltrane::IBindingContainer& container) {
  // The installer binds itself as an initializable so that its own Initialize gets called.
  Veltrane::Bind<Veltrane::IInitializable>(container).ToInstance(this);
  Veltrane::Bind<ISettingsScreenManager>(container).ToMethod(
      [settings = Settings] { return std::make_shared<SettingsScreenManager>(settings); });
  // The manager is shared, since it holds the mute state. It takes no constructor arguments, so
  // the callback hands it the mixers.
  Veltrane::Bind<IAudioSettingsScreenManager>(container).ToSingle<AudioSettingsScreenManager>(
      [mixers = Settings.AudioMixersConfig](IResolutionContainer&, AudioSettingsScreenManager& manager) {
        manager.AudioMixersConfigs = mixers;
      });
  // Anything bound below this return is left out when there is no fallback address.
  if (Settings.SupportFallbackUrl.empty()) return;  // popups offer support where there is some
  Veltrane::BindDefault<Veltrane::ICustomerSupportService>(container).ToMethod(
      [url = Settings.SupportFallbackUrl] { return std::make_shared<Veltrane::UrlCustomerSupportService>(url); });
}

void SettingsScreenInstaller::Initialize(IResolutionContainer& container) {
  // The result is dropped on purpose. Resolving creates the manager, whose initializer starts
  // applying the stored switches; without this they would wait until something else, such as the
  // settings screen, asked for it.
  Veltrane::Resolve<IAudioSettingsScreenManager>(container);
}

}  // namespace Zelkin
