/*
 * Ties scheduled notifications to app events: going to the background and quitting both schedule,
 * and returning clears. AddProvider fills the list that each scheduling pass walks, asking the
 * providers anew.
 */
#include "framework/platform/notifications/notification_manager.h"

#include <algorithm>

#include "framework/core/appevents/app_events.h"
#include "framework/core/native/background_task.h"
#include "framework/util/log/guarded.h"

namespace Veltrane {

void NotificationManager::Describe(Engine::TypeBuilder<NotificationManager>& type) {
  type.Required(&NotificationManager::_services)
      .Required(&NotificationManager::_appEvents)
      .Initializer(&NotificationManager::Init);
}

void NotificationManager::Init() {
  _appEvents->WillGoBackground().Add(AppMoment::ScheduleReminders,
                                     Engine::Method<&NotificationManager::ScheduleNotifications>(this));
  _appEvents->ApplicationQuit().Add(0, Engine::Method<&NotificationManager::ScheduleNotifications>(this));
  _appEvents->WasOnBackground().Add(0, Engine::Method<&NotificationManager::ClearNotifications>(this));
  ClearNotifications();  // those of the last quit
}

void NotificationManager::AddProvider(INotificationProvider* provider) {
  if (!provider || std::find(_providers.begin(), _providers.end(), provider) != _providers.end()) return;
  _providers.emplace_back(provider);
}

void NotificationManager::ScheduleNotifications() {
  // Needs a name: an unnamed temporary would end at once, while this one lasts until all providers
  // are done.
  [[maybe_unused]] const BackgroundTask task;
  // Going to the background and then quitting schedules twice; clearing first keeps the reminders
  // from doubling.
  ClearNotifications();
  for (const Engine::Ref<INotificationProvider>& provider : _providers) {
    // AddProvider refuses null, so an empty reference here was emptied later.
    if (!provider) continue;
    RunGuarded([&] {
      for (const Notification& notification : provider->Notifications()) _services->Schedule(notification);
    });
  }
}

void NotificationManager::ClearNotifications() {
  _services->CancelPending();
  _services->ClearReceived();
}

}  // namespace Veltrane
