/*
 * Decides which object answers for customer support. InstallBindings binds the kit's service or
 * the empty one as IHelpshift, and ICustomerSupportService follows that choice. Initialize enables
 * whichever was bound.
 */
#include "framework/vendors/helpshift/helpshift_installer.h"

#include "engine/device/device.h"
#include "framework/core/container/container_extensions.h"
#include "framework/vendors/helpshift/enjin_helpshift.h"

namespace Veltrane {

void HelpshiftInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useEmpty", &SettingsData::UseEmpty)
      .Field("installSettings", &SettingsData::InstallSettings)
      .Field("apiSettings", &SettingsData::APISettings);
}

void HelpshiftInstaller::Describe(Engine::TypeBuilder<HelpshiftInstaller>& type) {
  type.Base<Installer>().Field("settings", &HelpshiftInstaller::Settings);
}

bool HelpshiftInstaller::IsHelpshiftSupported() {
  return Engine::Device::Get().Platform != Engine::Platform::Other;
}

void HelpshiftInstaller::InstallBindings(IBindingContainer& container) {
  // Bound in both cases; for the empty variant Enable does nothing.
  Bind<IInitializable>(container).ToInstance(this);
  if (Settings.UseEmpty || !IsHelpshiftSupported()) {
    BindDefault<IHelpshift>(container).ToSingle<EmptyHelpshift>();
  } else {
    // A method is needed because the constructor takes the settings. They are captured by value,
    // so the factory does not reach back into the installer.
    Bind<EnjinHelpshift>(container).ToMethod([settings = Settings] {
      return std::make_shared<EnjinHelpshift>(settings.InstallSettings, settings.APISettings);
    });
    Bind<IHelpshift>(container).ToLookup<EnjinHelpshift>();
    // Only the real service listens for logins; the empty one has no use for them.
    Bind<ILoginDataListener>(container).ToLookup<EnjinHelpshift>();
  }
  Bind<ICustomerSupportService>(container).ToLookup<IHelpshift>();
}

void HelpshiftInstaller::Initialize(IResolutionContainer& container) {
  Resolve<IHelpshift>(container)->Enable();
}

}  // namespace Veltrane
