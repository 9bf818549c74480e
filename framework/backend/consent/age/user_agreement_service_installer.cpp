/*
 * Sets up the age popup feature if the settings enable it. One UserAgreementService is bound and
 * reached through its interfaces, the popup's delegate is a default that a game can replace, and
 * listeners are connected through AddListener. Initialize then creates the service early.
 */
#include "framework/backend/consent/age/user_agreement_service_installer.h"

#include "engine/scene/scene_object.h"
#include "framework/backend/consent/age/user_agreement_service.h"
#include "framework/backend/consent/age/user_agreement_view_controller.h"
#include "framework/core/container/container_extensions.h"

namespace Veltrane {

void UserAgreementServiceInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("enable", &SettingsData::Enable).Field("popupPrefab", &SettingsData::PopupPrefab);
}

void UserAgreementServiceInstaller::InstallBindings(IBindingContainer& container) {
  // When disabled, nothing is bound, not even the installer's own Initialize, which would
  // otherwise resolve a service that has no binding. Classes that take IUserAgreementService as
  // optional, such as AdTrackingService, do without it.
  if (!Settings.Enable) return;
  Bind<IInitializable>(container).ToInstance(this);
  Bind<UserAgreementService>(container).ToSingle<UserAgreementService>();
  Bind<IUserAgreementService>(container).ToLookup<UserAgreementService>();
  Bind<ILoginDataListener>(container).ToLookup<UserAgreementService>();
  Bind<IDisposable>(container).ToLookup<UserAgreementService>();
  BindDefault<IUserAgreementDelegate>(container).ToSingle<UserAgreementDelegate>(
      [popup = Settings.PopupPrefab](IResolutionContainer&, UserAgreementDelegate& made) { made.ViewPrefab = popup; });
  Connect<UserAgreementService>(container, &UserAgreementService::AddListener);
}

void UserAgreementServiceInstaller::Initialize(IResolutionContainer& container) {
  // Before its listeners: some of them hear of a login, too, and then ask it whether its popup comes.
  Resolve<UserAgreementService>(container);
}

}  // namespace Veltrane
