#include "framework/backend/connectivity/hud_sync_indicator.h"

#include "framework/backend/connectivity/watchers.h"
#include "framework/core/services/services.h"

namespace Veltrane {

void HUDSyncIndicator::OnStart() {
  _watcher = Services::Get().Resolve<IConnectivityWatcher>();
  if (!_watcher) return Host().SetActive(false);
  _watcher->ConnectivityChange() += Engine::Method<&HUDSyncIndicator::OnConnectivityChange>(this);
  OnConnectivityChange(_watcher->Connectivity());
}

void HUDSyncIndicator::OnConnectivityChange(ConnectivityStatus status) {
  Host().SetActive(status == ConnectivityStatus::Disconnected);
}

void HUDSyncIndicator::OnPointerUp(Engine::PointerData&) {
  if (_watcher) _watcher->Reconnect();
}

}  // namespace Veltrane
