/*
 * Binds the sign-in services of Game Center, Google and Apple, and describes the settings of their
 * installers. Each of the three binds itself as an initializable and its service to an empty
 * implementation, and resolves that service once it is initialized. Login links are made only on
 * request, by the CreateLoginLink methods.
 */
#include "framework/backend/linking/providers/sign_in_installers.h"

#include "framework/backend/linking/providers/apple_sign_in_link.h"
#include "framework/backend/linking/providers/game_center.h"
#include "framework/backend/linking/providers/google_play_link.h"
#include "framework/core/container/container_extensions.h"

namespace Veltrane {

void GameCenterInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  // The quoted names are separate from those of the members, so renaming a member does not change
  // them.
  type.Field("useEmpty", &SettingsData::UseEmpty)
      .Field("loginLink", &SettingsData::LoginLink)
      .Field("loadAchievements", &SettingsData::LoadAchievements);
}

void GameCenterInstaller::Describe(Engine::TypeBuilder<GameCenterInstaller>& type) {
  type.Base<Installer>().Mark(InstallerCategory{"Extension"}).Field("settings", &GameCenterInstaller::Settings);
}

void GameCenterInstaller::InstallBindings(IBindingContainer& container) {
  // Registers this very object, so that Initialize below can be reached through the container.
  Bind<IInitializable>(container).ToInstance(this);
  // The empty service is bound whatever Settings.UseEmpty says, as no setting is read here.
  BindDefault<IGameCenter>(container).ToSingle<EmptyGameCenter>();
}

void GameCenterInstaller::Initialize(IResolutionContainer& container) {
  // The result is dropped: resolving is done for its effect, so that the service exists from
  // initialization on, even if nothing else has asked for it.
  Resolve<IGameCenter>(container);
}

void GoogleInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useEmpty", &SettingsData::UseEmpty)
      .Field("loginLink", &SettingsData::LoginLink)
      .Field("loginWithUi", &SettingsData::LoginWithUi)
      .Field("downloadAchievementsOnLogin", &SettingsData::DownloadAchievementsOnLogin);
}

void GoogleInstaller::Describe(Engine::TypeBuilder<GoogleInstaller>& type) {
  type.Base<Installer>().Mark(InstallerCategory{"Extension"}).Field("settings", &GoogleInstaller::Settings);
}

std::shared_ptr<GooglePlayLink> GoogleInstaller::CreateLoginLink() const {
  // The link wants to know whether to be silent, the opposite of the setting: with the default
  // LoginWithUi of true it receives false, and its logins may show screens.
  return std::make_shared<GooglePlayLink>(!Settings.LoginWithUi);
}

void GoogleInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  // The link is left out on purpose of these bindings: EmptyGoogle always has a user id, so a link
  // over it would claim to have data.
  BindDefault<IGoogle>(container).ToSingle<EmptyGoogle>();
}

void GoogleInstaller::Initialize(IResolutionContainer& container) {
  Resolve<IGoogle>(container);
}

// Carries a value only and takes no part in the bindings.
void GoogleClientSettings::Describe(Engine::TypeBuilder<GoogleClientSettings>& type) {
  type.Base<BuildTimeSettings>().Field("webClientId", &GoogleClientSettings::WebClientId);
}

void AppleSignInInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useEmpty", &SettingsData::UseEmpty)
      .Field("loginLink", &SettingsData::LoginLink)
      .Field("loginWithUi", &SettingsData::LoginWithUi);
}

void AppleSignInInstaller::Describe(Engine::TypeBuilder<AppleSignInInstaller>& type) {
  type.Base<Installer>().Mark(InstallerCategory{"Extension"}).Field("settings", &AppleSignInInstaller::Settings);
}

std::shared_ptr<AppleSignInLink> AppleSignInInstaller::CreateLoginLink() const {
  // The setting is passed on unchanged, whereas GoogleInstaller inverts its own.
  return std::make_shared<AppleSignInLink>(Settings.LoginWithUi);
}

void AppleSignInInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  BindDefault<IAppleSignIn>(container).ToSingle<EmptyAppleSignIn>();
}

void AppleSignInInstaller::Initialize(IResolutionContainer& container) {
  // Made for its effect too, like the same call in the other installers.
  Resolve<IAppleSignIn>(container);
}

void EnjinLinkInstaller::Describe(Engine::TypeBuilder<EnjinLinkInstaller>& type) {
  type.Base<Installer>().Mark(InstallerCategory{"Core"});
}

}  // namespace Veltrane
