/*
 * Wires the mediation network into the container from the installer's settings. InstallBindings
 * picks the app key, binds the agent and the unit initializer, and adds each enabled ad type
 * through BindAdType, which also records its ad unit for the kit's init. The manager, the consent
 * listener and the installer itself are then bound under their interfaces. Initialize resolves the
 * listener and the manager, so both exist without anyone else asking for them.
 */
#include "framework/marketing/ads/ironsource/iron_source_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/marketing/ads/ironsource/iron_source_ad_unit_initializer.h"
#include "framework/marketing/ads/ironsource/iron_source_consent_listener.h"
#include "framework/marketing/ads/ironsource/iron_source_manager.h"
#include "framework/marketing/ads/manager/ads_installer.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {

template <class Interface, class Provider>
void BindAdType(IBindingContainer& container, IIronSourceAdUnitInitializer& initializer, bool isEnabled,
                const char* adUnit) {
  // A disabled type adds neither a unit nor a binding, so the manager's optional field for it
  // stays null.
  if (!isEnabled) return;
  initializer.AddAdUnitToInitialize(adUnit);
  // The interface leads to the concrete type, which is a single instance. The game and the manager
  // therefore share one provider, with the same placements and state.
  Bind<Interface>(container).template ToLookup<Provider>();
  Bind<Provider>(container).template ToSingle<Provider>();
}

}  // namespace

void IronSourceInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  // The quoted names are the keys of the stored settings; renaming one cuts it off from data saved
  // under the old name.
  type.Field("enableRewardedVideos", &SettingsData::EnableRewardedVideos)
      .Field("enableInterstitials", &SettingsData::EnableInterstitials)
      .Field("enableOfferWalls", &SettingsData::EnableOfferWalls)
      .Field("enableBannerAds", &SettingsData::EnableBannerAds)
      .Field("usersAreAnonymousByDefault", &SettingsData::UsersAreAnonymousByDefault);
}

void IronSourceInstaller::EnvironmentData::Describe(Engine::TypeBuilder<EnvironmentData>& type) {
  type.Field("appKey", &EnvironmentData::AppKey).Field("segments", &EnvironmentData::Segments);
}

void IronSourceInstaller::EnvironmentSettingsData::Describe(Engine::TypeBuilder<EnvironmentSettingsData>& type) {
  type.Field("name", &EnvironmentSettingsData::Name)
      .Field("iOSSettings", &EnvironmentSettingsData::iOSSettings)
      .Field("androidSettings", &EnvironmentSettingsData::AndroidSettings);
}

void IronSourceInstaller::Describe(Engine::TypeBuilder<IronSourceInstaller>& type) {
  type.Base<Installer>()
      .Mark(InstallerCategory{kAdProviderCategory})
      .Field("settings", &IronSourceInstaller::Settings)
      .Field("environments", &IronSourceInstaller::Environments);
}

void IronSourceInstaller::InstallBindings(IBindingContainer& container) {
  // No environments gives an empty key. The bindings are still made in that case, but the
  // manager's Enable then returns at once.
  const std::string appKey = Environments.empty() ? "" : Environments[0].AndroidSettings.AppKey;
  if (appKey.empty()) LogE("IronSourceInstaller", "There is no environment with an app key, so ads stay off");

  Bind<IronSourceAgent>(container).ToSingle<IronSourceAgent>();
  // Made here and not by the container, because BindAdType needs the object while bindings are
  // still being added.
  const auto initializer = std::make_shared<IronSourceAdUnitInitializer>();
  Bind<IIronSourceAdUnitInitializer>(container).ToInstance(initializer);
  BindAdType<IRewardedVideosAdTypeProvider, IronSourceRewardedVideosAdTypeProvider>(
      container, *initializer, Settings.EnableRewardedVideos, IronSourceAgent::REWARDED_VIDEO);
  BindAdType<IInterstitialsAdTypeProvider, IronSourceInterstitialsAdTypeProvider>(
      container, *initializer, Settings.EnableInterstitials, IronSourceAgent::INTERSTITIAL);
  BindAdType<IOfferWallAdTypeProvider, IronSourceOfferWallAdTypeProvider>(
      container, *initializer, Settings.EnableOfferWalls, IronSourceAgent::OFFERWALL);
  BindAdType<IBannersAdTypeProvider, IronSourceBannersAdTypeProvider>(container, *initializer, Settings.EnableBannerAds,
                                                                      IronSourceAgent::BANNER);

  // The key and the flag are captured by value, since this callback gets the manager only when it
  // is created, which may be after InstallBindings has returned.
  Bind<IronSourceManager>(container).ToSingle<IronSourceManager>(
      [appKey, anonymous = Settings.UsersAreAnonymousByDefault](IResolutionContainer&, IronSourceManager& manager) {
        manager.Setup(appKey, anonymous);
      });
  Bind<IIronSourceManager>(container).ToLookup<IronSourceManager>();
  Bind<IDisposable>(container).ToLookup<IronSourceManager>();
  Bind<IronSourceConsentListener>(container).ToSingle<IronSourceConsentListener>();
  Bind<IConsentListener>(container).ToLookup<IronSourceConsentListener>();
  // Bound as an instance, so that the container's IInitializable leads back to Initialize below.
  Bind<IInitializable>(container).ToInstance(this);
  // Two lookups in a row, from IAdProvider to IIronSourceManager to IronSourceManager, end at the
  // same single manager.
  Bind<IAdProvider>(container).ToLookup<IIronSourceManager>();
}

void IronSourceInstaller::Initialize(IResolutionContainer& container) {
  Resolve<IronSourceConsentListener>(container);
  Resolve<IronSourceManager>(container);
}

}  // namespace Veltrane
