#pragma once

#include "framework/platform/notifications/notification_provider.h"
#include "framework/platform/notifications/notification_services.h"

namespace Veltrane {

/// Schedules the providers' reminders when the game goes away, and removes them when it returns.
class NotificationManager final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<NotificationManager>& type);

  /// Each at most once. Throws std::invalid_argument for what is no Engine::Object.
  void AddProvider(INotificationProvider* provider);
  const std::vector<Engine::Ref<INotificationProvider>>& Providers() const { return _providers; }

  /// Replaces all that were scheduled before. A provider that fails is logged, and the others go on.
  void ScheduleNotifications();
  void ClearNotifications();

 private:
  void Init();

  std::vector<Engine::Ref<INotificationProvider>> _providers;
  INotificationServicesInternal* _services = nullptr;
  IAppEvents* _appEvents = nullptr;
};

}  // namespace Veltrane
