/*
 * Binds FbAudienceNetworkManager and lets the consent and ad tracking consent listeners look up
 * that same binding. The installer binds itself as an IInitializable in order to resolve the
 * manager at start.
 */
#include "framework/marketing/ads/audiencenetwork/fb_audience_network_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/marketing/ads/audiencenetwork/fb_audience_network_manager.h"
#include "framework/marketing/ads/manager/ads_installer.h"

namespace Veltrane {

void FBAudienceNetworkInstaller::Describe(Engine::TypeBuilder<FBAudienceNetworkInstaller>& type) {
  type.Base<Installer>()
      .Mark(InstallerCategory{kAdProviderCategory})
      .Mark(InstallerUsage{InstallerOptions::ForceGlobal});
}

void FBAudienceNetworkInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  Bind<FbAudienceNetworkManager>(container).ToSingle<FbAudienceNetworkManager>();
  Bind<IConsentListener>(container).ToLookup<FbAudienceNetworkManager>();
  Bind<IAdTrackingConsentListener>(container).ToLookup<FbAudienceNetworkManager>();
}

void FBAudienceNetworkInstaller::Initialize(IResolutionContainer& container) {
  // The result is dropped: the call is there so that the manager exists even if nothing else asks
  // for it.
  Resolve<FbAudienceNetworkManager>(container);
}

}  // namespace Veltrane
