/*
 * Decides from the build-time settings and the platform which attribution services the container
 * gets. When the settings switch it on, the install link generator is bound on every platform. A
 * platform other than Platform::Other then gets the kit with its marketing tracker and invite link
 * services, while Platform::Other gets the empty kit in their place. The lambdas hold the settings
 * by shared pointer, which keeps them alive until the bindings run.
 */
#include "framework/marketing/attribution/apps_flyer_installer.h"

#include "engine/device/device.h"
#include "framework/core/container/container_extensions.h"
#include "framework/marketing/attribution/apps_flyer_marketing_tracker.h"
#include "framework/marketing/attribution/kit/apps_flyer_settings.h"
#include "framework/marketing/attribution/links/apps_flyer_install_link_generator.h"
#include "framework/marketing/attribution/links/apps_flyer_invite_link_generator.h"
#include "framework/marketing/attribution/links/apps_flyer_invite_link_recoverer.h"
#include "framework/platform/hardware/app_info.h"

namespace Veltrane {

namespace {

// The fold makes one Connect call per listener interface, in the order given, each with the
// AddListener instantiation for that interface.
template <class... Listeners>
void ConnectKit(IBindingContainer& container) {
  (Connect<VeltraneAppsFlyer>(container, &VeltraneAppsFlyer::AddListener<Listeners>), ...);
}

void BindKit(IBindingContainer& container, const std::shared_ptr<AppsFlyerSettings>& settings) {
  Bind<VeltraneAppsFlyer>(container).ToSingle<VeltraneAppsFlyer>(
      [settings](IResolutionContainer& services, VeltraneAppsFlyer& kit) {
        // An empty override falls back to the app's store id, and IAppInfo is resolved only in
        // that case. An override of "com.example.app" is used as it is.
        const std::string& package = settings->OverrideAndroidPackageName;
        kit.Setup(*settings, package.empty() ? Resolve<IAppInfo>(services)->StoreId() : package);
      });
  // Lookups lead to the single kit bound above, so every user of IAppsFlyer sees the same received
  // data.
  Bind<IAppsFlyer>(container).ToLookup<VeltraneAppsFlyer>();
  Bind<IDisposable>(container).ToLookup<VeltraneAppsFlyer>();
  ConnectKit<IAppsFlyerRawConversionListener, IAppsFlyerConversionListener, IAppsFlyerRawAttributionListener,
             IAppsFlyerAttributionListener, IAppsFlyerInviteLinkListener>(container);

  Bind<AppsFlyerMarketingTracker>(container).ToSingle<AppsFlyerMarketingTracker>();
  Bind<IMarketingTracker>(container).ToLookup<AppsFlyerMarketingTracker>();
  // As a raw listener the tracker gets the conversion JSON even when the kit's own parsing of it
  // fails.
  Bind<IAppsFlyerRawConversionListener>(container).ToLookup<AppsFlyerMarketingTracker>();

  Bind<AppsFlyerInviteLinkGenerator>(container).ToSingle<AppsFlyerInviteLinkGenerator>();
  Bind<IAppsFlyerInviteLinkListener>(container).ToLookup<AppsFlyerInviteLinkGenerator>();
  Bind<IDeepLinkInternalGenerator>(container).ToLookup<AppsFlyerInviteLinkGenerator>();
  // Made by a method because the constructor needs a text from the settings.
  Bind<AppsFlyerInviteLinkRecoverer>(container).ToMethod(
      [settings] { return std::make_shared<AppsFlyerInviteLinkRecoverer>(settings->ShortLinkHostSuffix); });
  Bind<IDeepLinkInternalRecoverer>(container).ToLookup<AppsFlyerInviteLinkRecoverer>();
}

}  // namespace

void AppsFlyerInstaller::Describe(Engine::TypeBuilder<AppsFlyerInstaller>& type) {
  type.Base<Installer>().Mark(InstallerUsage{InstallerOptions::GlobalByDefault});
}

void AppsFlyerInstaller::InstallBindings(IBindingContainer& container) {
  const auto settings = BuildTimeSettings::Load<AppsFlyerSettings>();
  // Missing settings count as switched off. Leaving here keeps the container untouched.
  if (!settings || !settings->ActiveOnAndroid) return;

  Bind<IInitializable>(container).ToInstance(this);
  Bind<AppsFlyerInstallLinkGenerator>(container).ToMethod(
      [settings] { return std::make_shared<AppsFlyerInstallLinkGenerator>(settings->InstallLinkBaseUrl); });
  // The return matters: going on would bind the empty kit as a second IAppsFlyer and
  // IMarketingTracker.
  if (Engine::Device::Get().Platform != Engine::Platform::Other) return BindKit(container, settings);

  Bind<EmptyAppsFlyer>(container).ToSingle<EmptyAppsFlyer>();
  BindDefault<IAppsFlyer>(container).ToLookup<EmptyAppsFlyer>();
  Bind<IMarketingTracker>(container).ToLookup<EmptyAppsFlyer>();
}

void AppsFlyerInstaller::Initialize(IResolutionContainer& container) {
  Resolve<IAppsFlyer>(container);
  Resolve<AppsFlyerMarketingTracker>(container);
  Resolve<AppsFlyerInviteLinkGenerator>(container);
  Resolve<AppsFlyerInviteLinkRecoverer>(container);
}

}  // namespace Veltrane
