#pragma once

#include "framework/core/services/installer.h"
#include "framework/extras/network/network_factory.h"
#include "framework/extras/network/network_stats.h"

namespace Veltrane {

class NetworkStatsClientFactory final : public BaseNetworkClientFactory<NetworkStatsClient> {
 public:
  static void Describe(Engine::TypeBuilder<NetworkStatsClientFactory>& type);
  NetworkStatsClientFactory(INetworkClientFactory* clientFactory, int pingInterval)
      : _clientFactory(clientFactory), _pingInterval(pingInterval) {}

 private:
  std::shared_ptr<NetworkStatsClient> DoCreate() override;

  IUpdateScheduler* _updateScheduler = nullptr;
  INetworkClientFactory* _clientFactory;
  int _pingInterval;
};

class NetworkStatsServerFactory final : public BaseNetworkServerFactory<NetworkStatsServer> {
 public:
  static void Describe(Engine::TypeBuilder<NetworkStatsServerFactory>& type);
  explicit NetworkStatsServerFactory(INetworkServerFactory* serverFactory) : _serverFactory(serverFactory) {}

 private:
  std::shared_ptr<NetworkStatsServer> DoCreate() override;

  IUpdateScheduler* _updateScheduler = nullptr;
  INetworkServerFactory* _serverFactory;
};

/// Decorates whichever client and server factories are bound, so that their products keep statistics.
///
///   { "class": "NetworkStatsInstaller", "settings": { "pingInterval": 5 } }
class NetworkStatsInstaller final : public Installer {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    bool Rebind = true;     // false: it installs nothing
    int PingInterval = 10;  // seconds
  };

  static void Describe(Engine::TypeBuilder<NetworkStatsInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  std::shared_ptr<NetworkStatsServerFactory> CreateNetworkStatsServerFactory(INetworkServerFactory* factory) const;
  std::shared_ptr<NetworkStatsClientFactory> CreateNetworkStatsClientFactory(INetworkClientFactory* factory) const;
};

}  // namespace Veltrane
