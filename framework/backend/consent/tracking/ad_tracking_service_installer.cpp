/*
 * Puts one AdTrackingService behind several interfaces and has it created when the container
 * initializes. The agreement, login and disposal interfaces are lookups to the single binding, so
 * they all reach the same object.
 */
#include "framework/backend/consent/tracking/ad_tracking_service_installer.h"

#include "framework/backend/consent/tracking/ad_tracking_service.h"
#include "framework/core/container/container_extensions.h"

namespace Veltrane {

void AdTrackingServiceInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useEmpty", &SettingsData::UseEmpty);
}

void AdTrackingServiceInstaller::InstallBindings(IBindingContainer& container) {
  // Not even IInitializable is bound in this case, so no binding leads to Initialize.
  if (Settings.UseEmpty) return;
  Bind<IInitializable>(container).ToInstance(this);
  Bind<AdTrackingService>(container).ToSingle<AdTrackingService>();
  Bind<IUserAgreementListener>(container).ToLookup<AdTrackingService>();
  Bind<ILoginDataListener>(container).ToLookup<AdTrackingService>();
  Bind<IDisposable>(container).ToLookup<AdTrackingService>();
  BindDefault<IAdTrackingServiceDelegate>(container).ToSingle<DefaultAdTrackingServiceDelegate>();
}

// The result is dropped: the call is there to have the service created at start instead of at its
// first use.
void AdTrackingServiceInstaller::Initialize(IResolutionContainer& container) {
  Resolve<AdTrackingService>(container);
}

}  // namespace Veltrane
