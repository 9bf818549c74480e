/*
 * Binds a single attribution manager for the login's interfaces and for disposal, and connects the
 * trackers to it. Trackers bound elsewhere need no call of their own to register.
 */
#include "framework/marketing/tracking/marketing_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/marketing/tracking/marketing_attribution_manager.h"

namespace Veltrane {

void MarketingInstaller::Describe(Engine::TypeBuilder<MarketingInstaller>& type) {
  type.Base<Installer>().Mark(InstallerUsage{InstallerOptions::GlobalByDefault});
}

void MarketingInstaller::InstallBindings(IBindingContainer& container) {
  using Manager = MarketingAttributionManager;
  Bind<IInitializable>(container).ToInstance(this);
  Bind<Manager>(container).ToSingle<Manager>();
  Bind<ILoginMarketingConfigurer>(container).ToLookup<Manager>();
  Bind<ILoginDataListener>(container).ToLookup<Manager>();
  Bind<IDisposable>(container).ToLookup<Manager>();
  // Gives the trackers to the manager, where a second one of the same name throws.
  Listen<Manager, IMarketingTracker>(container).Then(
      [](IResolutionContainer&, Manager& manager, IMarketingTracker& tracker) { manager.AddTracker(tracker); });
  CreateAtStart<IMarketingTracker>(container);
}

void MarketingInstaller::Initialize(IResolutionContainer& container) {
  // Has the manager made at the start, so that it is subscribed before the game has loaded.
  Resolve<MarketingAttributionManager>(container);
}

}  // namespace Veltrane
