#pragma once

#include <cstdint>

#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds the watchers of session and connectivity for a game with a server.
class SessionConnectivityInstaller final : public Engine::Object, public SubInstaller, public IInitializable {
 public:
  struct StandalonePingData {
    static void Describe(Engine::TypeBuilder<StandalonePingData>& type);
    int Interval = 10;  // seconds
    int Timeout = 5;
  };
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool AllowOfflineSessions = false;
    bool AllowFirstSessionOffline = false;
    std::int64_t OfflineSessionTimeout = 120;  // seconds
    StandalonePingData StandalonePing;
  };

  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane
