/*
 * Gates a provider's notifications by a flag that two app events switch: loading a game sets it, a
 * coming restart clears it. While it is off, CreateNotifications() is not called, so subclasses
 * may count on a loaded game.
 */
#include "framework/platform/notifications/notification_provider.h"

#include "framework/core/appevents/app_events.h"

namespace Veltrane {

void BaseNotificationProvider::Describe(Engine::TypeBuilder<BaseNotificationProvider>& type) {
  type.Required(&BaseNotificationProvider::_appEvents).Initializer(&BaseNotificationProvider::Init);
}

void BaseNotificationProvider::Init() {
  _appEvents->GameWasLoaded().Add(0, Engine::Tied(this, [this] { _gameLoaded = true; }));
  _appEvents->GameWillRestart().Add(0, Engine::Tied(this, [this] { _gameLoaded = false; }));
}

std::vector<Notification> BaseNotificationProvider::Notifications() {
  return _gameLoaded ? CreateNotifications() : std::vector<Notification>();
}

}  // namespace Veltrane
