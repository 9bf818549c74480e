/*
 * Shows its object while the connectivity is Disconnected and passes taps on to the watcher.
 */
#include "framework/backend/connectivity/hud_sync_indicator.h"

#include "engine/scene/scene_object.h"
#include "framework/backend/connectivity/watchers.h"

namespace Veltrane {

void HUDSyncIndicator::Describe(Engine::TypeBuilder<HUDSyncIndicator>& type) {
  type.Base<Engine::Component>().Optional(&HUDSyncIndicator::_watcher);
}

void HUDSyncIndicator::OnStart() {
  // The watcher is optional; without one there is nothing to show.
  if (!_watcher) return Host().SetActive(false);
  _watcher->ConnectivityChange() += Engine::Method<&HUDSyncIndicator::OnConnectivityChange>(this);
  // The event tells only of changes, so the present state is fetched once.
  OnConnectivityChange(_watcher->Connectivity());
}

void HUDSyncIndicator::OnConnectivityChange(ConnectivityStatus status) {
  Host().SetActive(status == ConnectivityStatus::Disconnected);
}

void HUDSyncIndicator::OnPointerUp(Engine::PointerData&) {
  if (_watcher) _watcher->Reconnect();
}

}  // namespace Veltrane
