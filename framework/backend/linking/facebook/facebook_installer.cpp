#include "framework/backend/linking/facebook/facebook_installer.h"

#include "framework/backend/linking/facebook/enjin_facebook.h"
#include "framework/backend/linking/facebook/facebook_link.h"
#include "framework/core/container/container_extensions.h"

namespace Veltrane {

void FacebookInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useEmpty", &SettingsData::UseEmpty)
      .Field("loginLink", &SettingsData::LoginLink)
      .Field("loginWithUi", &SettingsData::LoginWithUi);
}

void FacebookInstaller::Describe(Engine::TypeBuilder<FacebookInstaller>& type) {
  type.Base<Installer>().Mark(InstallerCategory{"Extension"}).Field("settings", &FacebookInstaller::Settings);
}

void FacebookInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  if (Settings.UseEmpty) {
    BindDefault<IFacebook>(container).ToSingle<EmptyFacebook>();
  } else {
    BindDefault<IFacebookSdk>(container).ToSingle<FacebookSdkStandIn>();
    Bind<IFacebook>(container).ToSingle<EnjinFacebook>();
  }
  if (!Settings.LoginLink) return;
  Bind<FacebookLink>(container).ToMethod(
      [withUi = Settings.LoginWithUi] { return std::make_shared<FacebookLink>(withUi); });
  Bind<ILink>(container).ToLookup<FacebookLink>();
}

void FacebookInstaller::Initialize(IResolutionContainer& container) {
  Resolve<IFacebook>(container);
}

}  // namespace Veltrane
