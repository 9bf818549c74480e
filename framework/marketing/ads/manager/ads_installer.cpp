/*
 * Wires up the ads manager, the crash notifier and the trackers in the container, then creates the
 * main ones at startup. Each concrete class is bound once as a single, and its interfaces are
 * lookups of that binding, so all of them lead to the same object.
 */
#include "framework/marketing/ads/manager/ads_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/marketing/ads/manager/veltrane_ads_manager.h"
#include "framework/marketing/ads/tracking/ads_tracker_service.h"
#include "framework/marketing/ads/tracking/crash_ads_game_state_notifier.h"
#include "framework/marketing/ads/tracking/veltrane_ads_tracker.h"

namespace Veltrane {

void AdsInstaller::Describe(Engine::TypeBuilder<AdsInstaller>& type) {
  type.Base<Installer>().Mark(InstallerCategory{"Extension"}).Mark(InstallerUsage{InstallerOptions::GlobalByDefault});
}

void AdsInstaller::InstallBindings(IBindingContainer& container) {
  // Binds the installer itself, so that its Initialize is run along with the other initializables.
  Bind<IInitializable>(container).ToInstance(this);
  Bind<VeltraneAdsManager>(container).ToSingle<VeltraneAdsManager>();
  Bind<IAdsManager>(container).ToLookup<VeltraneAdsManager>();
  Bind<IConsentManager>(container).ToLookup<VeltraneAdsManager>();
  // Goes through two lookups, IAdsManager and then VeltraneAdsManager, and so disposes the same
  // manager.
  Bind<IDisposable>(container).ToLookup<IAdsManager>();

  Bind<CrashAdsGameStateNotifier>(container).ToSingle<CrashAdsGameStateNotifier>();
  Bind<IDisposable>(container).ToLookup<CrashAdsGameStateNotifier>();
  Listen<ICrashReporter, IAdsManager>(container).ThenResolve<CrashAdsGameStateNotifier>();
  // Those of the highest priority are injected; others join when they are created.
  Listen<VeltraneAdsManager, IConsentListener>(container).Then(
      [](IResolutionContainer&, VeltraneAdsManager& manager, IConsentListener& listener) {
        // A listener that was injected into the manager also turns up here. The check keeps it
        // from being added twice, which AddListener would log as an error.
        if (!manager.HasListener(listener)) manager.AddListener(&listener);
      });

  Bind<VeltraneAdsTracker>(container).ToSingle<VeltraneAdsTracker>();
  Bind<IAdsTracker>(container).ToLookup<VeltraneAdsTracker>();
  Bind<AdsTrackerService>(container).ToSingle<AdsTrackerService>();
  Bind<IAdsTrackerService>(container).ToLookup<AdsTrackerService>();
  Connect<AdsTrackerService>(container, &AdsTrackerService::AddTracker);
}

void AdsInstaller::Initialize(IResolutionContainer& container) {
  // The results are dropped: resolving is done for its effect, so that these objects exist even if
  // nothing else asks for them.
  Resolve<IAdsManager>(container);
  Resolve<AdsTrackerService>(container);
  Resolve<VeltraneAdsTracker>(container);
}

}  // namespace Veltrane
