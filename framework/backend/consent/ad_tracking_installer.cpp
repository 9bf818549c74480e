#include "framework/backend/consent/ad_tracking_installer.h"

#include "framework/backend/consent/ad_tracking_consent.h"
#include "framework/core/container/container_extensions.h"

namespace Veltrane {

void AdTrackingInstaller::Describe(Engine::TypeBuilder<AdTrackingInstaller>& type) {
  type.Base<Installer>();
}

void AdTrackingInstaller::InstallBindings(IBindingContainer& container) {
  Bind<EmptyAdTrackingConsent>(container).ToSingle<EmptyAdTrackingConsent>();
  Bind<IAdTrackingConsent>(container).ToLookup<EmptyAdTrackingConsent>();
  Listen<EmptyAdTrackingConsent, IAdTrackingConsentListener>(container).Then(
      [](IResolutionContainer&, EmptyAdTrackingConsent& consent, IAdTrackingConsentListener& listener) {
        consent.AddListener(&listener);
      });
}

}  // namespace Veltrane
