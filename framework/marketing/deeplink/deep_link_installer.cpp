/*
 * Wires the deep link service into the container. The service is bound once and looked up under
 * its other interfaces, so callers, disposal and plugins share one instance. Generators,
 * recoverers and handlers are connected to it as they are bound, and two built-in plugins are
 * added here.
 */
#include "framework/marketing/deeplink/deep_link_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/core/settings/build_time_settings.h"
#include "framework/marketing/deeplink/deep_link_converters.h"
#include "framework/marketing/deeplink/deep_link_recoverers.h"
#include "framework/marketing/deeplink/deep_link_service.h"

namespace Veltrane {

void DeepLinkInstaller::Describe(Engine::TypeBuilder<DeepLinkInstaller>& type) {
  type.Base<Installer>().Mark(InstallerUsage{InstallerOptions::GlobalByDefault});
}

void DeepLinkInstaller::InstallBindings(IBindingContainer& container) {
  Bind<DeepLinkService>(container).ToSingle<DeepLinkService>();
  Bind<IDeepLinkGenerator>(container).ToLookup<DeepLinkService>();
  Bind<IDisposable>(container).ToLookup<DeepLinkService>();

  Connect<DeepLinkService>(container, &DeepLinkService::AddGenerator);
  Connect<DeepLinkService>(container, &DeepLinkService::AddRecoverer);
  Listen<IDeepLinkHandler>(container).Then([](IResolutionContainer& services, IDeepLinkHandler& handler) {
    Resolve<DeepLinkService>(services)->AddHandler(&handler);
  });
  // Handlers are created early because the service refuses new ones once the game has loaded.
  CreateAtStart<IDeepLinkHandler>(container);

  // A build without URL scheme settings gets no "raw" plugin, and so neither reads nor writes
  // scheme links through it.
  if (const auto settings = BuildTimeSettings::Load<UrlSchemeSettings>()) {
    Bind<DeepLinkConverterGenerator>(container).ToMethod([scheme = settings->UrlScheme] {
      // Higher priorities are asked first, so -1 places this after plugins with 0, such as the
      // AppsFlyer ones, and before "param" with -10.
      return std::make_shared<DeepLinkConverterGenerator>("raw", -1, std::make_shared<HostDeepLinkConverter>(scheme));
    });
    Bind<IDeepLinkInternalGenerator>(container).ToLookup<DeepLinkConverterGenerator>();
    Bind<IDeepLinkInternalRecoverer>(container).ToLookup<DeepLinkConverterGenerator>();
  }

  Bind<ParamDeepLinkRecoverer>(container).ToMethod([] {
    return std::make_shared<ParamDeepLinkRecoverer>("param", -10, "qv_deeplink",
                                                    std::make_shared<QueryDeepLinkConverter>());
  });
  Bind<IDeepLinkInternalRecoverer>(container).ToLookup<ParamDeepLinkRecoverer>();
}

}  // namespace Veltrane
