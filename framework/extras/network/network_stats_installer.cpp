#include "framework/extras/network/network_stats_installer.h"

#include "framework/core/container/container_extensions.h"

namespace Veltrane {

void NetworkStatsClientFactory::Describe(Engine::TypeBuilder<NetworkStatsClientFactory>& type) {
  type.Required(&NetworkStatsClientFactory::_updateScheduler);
}

std::shared_ptr<NetworkStatsClient> NetworkStatsClientFactory::DoCreate() {
  auto client = std::make_shared<NetworkStatsClient>(_clientFactory->Create(), *_updateScheduler);
  client->PingInterval = _pingInterval;
  return client;
}

void NetworkStatsServerFactory::Describe(Engine::TypeBuilder<NetworkStatsServerFactory>& type) {
  type.Required(&NetworkStatsServerFactory::_updateScheduler);
}

std::shared_ptr<NetworkStatsServer> NetworkStatsServerFactory::DoCreate() {
  return std::make_shared<NetworkStatsServer>(_serverFactory->Create(), _updateScheduler);
}

void NetworkStatsInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("rebind", &SettingsData::Rebind).Field("pingInterval", &SettingsData::PingInterval);
}

void NetworkStatsInstaller::Describe(Engine::TypeBuilder<NetworkStatsInstaller>& type) {
  type.Base<Installer>().Field("settings", &NetworkStatsInstaller::Settings);
}

void NetworkStatsInstaller::InstallBindings(IBindingContainer& container) {
  if (!Settings.Rebind) return;
  Decorate<INetworkServerFactory>(container, 1)
      .WithMethod<NetworkStatsServerFactory>(
          Engine::Method<&NetworkStatsInstaller::CreateNetworkStatsServerFactory>(this));
  Decorate<INetworkClientFactory>(container, 1)
      .WithMethod<NetworkStatsClientFactory>(
          Engine::Method<&NetworkStatsInstaller::CreateNetworkStatsClientFactory>(this));
}

std::shared_ptr<NetworkStatsServerFactory> NetworkStatsInstaller::CreateNetworkStatsServerFactory(
    INetworkServerFactory* factory) const {
  return std::make_shared<NetworkStatsServerFactory>(factory);
}

std::shared_ptr<NetworkStatsClientFactory> NetworkStatsInstaller::CreateNetworkStatsClientFactory(
    INetworkClientFactory* factory) const {
  return std::make_shared<NetworkStatsClientFactory>(factory, Settings.PingInterval);
}

}  // namespace Veltrane
