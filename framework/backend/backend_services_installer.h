#pragma once

#include "framework/backend/connectivity/session_connectivity_installer.h"
#include "framework/backend/consent/age/user_agreement_service_installer.h"
#include "framework/backend/consent/tracking/ad_tracking_service_installer.h"
#include "framework/backend/crash/crash_installer.h"
#include "framework/backend/events/quality/quality_stats_installer.h"
#include "framework/backend/events/server/server_events_installer.h"
#include "framework/backend/login_installer.h"
#include "framework/backend/sync/server/server_sync_installer.h"

namespace Veltrane {

/// Installs the services of a game with a server, each with its section of the settings. One whose installer was
/// installed before keeps its own settings.
class BackendServicesInstaller final : public Installer {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    LoginInstaller::SettingsData Login;
    ServerSyncInstaller::SettingsData Sync;
    ServerEventsInstaller::SettingsData Events;
    CrashInstaller::SettingsData Crashes;
    QualityStatsInstaller::SettingsData QualityStats;
    UserAgreementServiceInstaller::SettingsData UserAgreementService;
    SessionConnectivityInstaller::SettingsData SessionConnectivity;
    AdTrackingServiceInstaller::SettingsData AdTrackingService;

    /// False, with the reason, when a service would need the session that this login never begins.
    bool Validate(const LoginInstaller::SettingsData& login, std::string& message) const;
  };

  static void Describe(Engine::TypeBuilder<BackendServicesInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane
