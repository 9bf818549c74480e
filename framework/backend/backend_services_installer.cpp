/*
 * Installs the backend services into a container, each through an installer of its own that
 * carries its section of the settings. Describe names the sections, and Validate checks that
 * services which need a session are not combined with an empty login. InstallBindings does not run
 * that check, so a caller has to do so beforehand.
 */
#include "framework/backend/backend_services_installer.h"

namespace Veltrane {

namespace {
template <class Sub>
void InstallWith(IBindingContainer& container, const typename Sub::SettingsData& settings) {
  const auto installer = std::make_shared<Sub>();
  // The settings must be in place before Install, which may already use them.
  installer->Settings = settings;
  container.Install(installer);
}
}  // namespace

void BackendServicesInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("login", &SettingsData::Login)
      .Field("sync", &SettingsData::Sync)
      .Field("events", &SettingsData::Events)
      .Field("crashes", &SettingsData::Crashes)
      .Field("qualityStats", &SettingsData::QualityStats)
      .Field("userAgreementService", &SettingsData::UserAgreementService)
      .Field("sessionConnectivity", &SettingsData::SessionConnectivity)
      .Field("adTrackingService", &SettingsData::AdTrackingService);
}

// The login's settings come as an argument and the own Login section is not read, so a login that
// is set up elsewhere can be checked as well. With login.UseEmpty true and Sync.UseEmpty false the
// result is false; with login.UseEmpty false the other sections do not matter. The agreement,
// connectivity and tracking sections are not looked at. On success the message is emptied.
bool BackendServicesInstaller::SettingsData::Validate(const LoginInstaller::SettingsData& login,
                                                      std::string& message) const {
  const bool isValid =
      !login.UseEmpty || (Sync.UseEmpty && Events.UseEmpty && Crashes.UseEmpty && QualityStats.UseEmpty);
  message = isValid ? ""
                    : "Login is using an empty implementation. Services depending on the session need to use empty "
                      "implementations";
  return isValid;
}

void BackendServicesInstaller::Describe(Engine::TypeBuilder<BackendServicesInstaller>& type) {
  type.Base<Installer>()
      .Mark(InstallerUsage{InstallerOptions::GlobalByDefault})
      .Mark(InstallerCategory{"Core"})
      .Field("settings", &BackendServicesInstaller::Settings);
}

void BackendServicesInstaller::InstallBindings(IBindingContainer& container) {
  InstallWith<LoginInstaller>(container, Settings.Login);
  InstallWith<ServerSyncInstaller>(container, Settings.Sync);
  InstallWith<ServerEventsInstaller>(container, Settings.Events);
  InstallWith<CrashInstaller>(container, Settings.Crashes);
  InstallWith<QualityStatsInstaller>(container, Settings.QualityStats);
  InstallWith<UserAgreementServiceInstaller>(container, Settings.UserAgreementService);
  InstallWith<SessionConnectivityInstaller>(container, Settings.SessionConnectivity);
  InstallWith<AdTrackingServiceInstaller>(container, Settings.AdTrackingService);
}

}  // namespace Veltrane
