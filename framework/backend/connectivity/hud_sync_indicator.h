#pragma once

#include "engine/ui/events/event_handlers.h"

namespace Veltrane {

class IConnectivityWatcher;
enum class ConnectivityStatus;

/// Its object shows only while the connection is lost; a tap on it reconnects.
class HUDSyncIndicator final : public Engine::Component,
                               public Engine::IPointerDownHandler,
                               public Engine::IPointerUpHandler {
 public:
  static void Describe(Engine::TypeBuilder<HUDSyncIndicator>& type);

  void OnPointerDown(Engine::PointerData&) override {}  // only who takes the press hears of the release
  void OnPointerUp(Engine::PointerData& event) override;

 protected:
  void OnStart() override;

 private:
  void OnConnectivityChange(ConnectivityStatus status);
  Engine::Ref<IConnectivityWatcher> _watcher;
};

}  // namespace Veltrane
