/*
 * Binds a consent without a prompt as the default and connects the listeners to whichever consent
 * is in use.
 */
#include "framework/backend/consent/ad_tracking_installer.h"

#include "framework/backend/consent/ad_tracking_consent.h"
#include "framework/core/container/container_extensions.h"

namespace Veltrane {

void AdTrackingInstaller::Describe(Engine::TypeBuilder<AdTrackingInstaller>& type) {
  type.Base<Installer>();
}

void AdTrackingInstaller::InstallBindings(IBindingContainer& container) {
  Bind<EmptyAdTrackingConsent>(container).ToSingle<EmptyAdTrackingConsent>();
  BindDefault<IAdTrackingConsent>(container).ToLookup<EmptyAdTrackingConsent>();
  Listen<IAdTrackingConsent, IAdTrackingConsentListener>(container).Then(
      [](IResolutionContainer&, IAdTrackingConsent& consent, IAdTrackingConsentListener& listener) {
        // AddListener belongs to BaseAdTrackingConsent and not to the interface, so a consent that
        // doesn't derive from that base gets no listeners here.
        if (auto* notifying = dynamic_cast<BaseAdTrackingConsent*>(&consent)) notifying->AddListener(&listener);
      });
  CreateAtStart<IAdTrackingConsentListener>(container);
}

}  // namespace Veltrane
