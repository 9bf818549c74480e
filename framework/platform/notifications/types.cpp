/*
 * Registers the notification installer's class in the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "framework/platform/notifications/notification_installer.h"

namespace Veltrane {

void RegisterPlatformNotificationsTypes() {
  Engine::ListClasses<NotificationInstaller>();
}

}  // namespace Veltrane
