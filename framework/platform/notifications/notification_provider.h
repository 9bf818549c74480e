#pragma once

#include <vector>

#include "engine/object/type.h"
#include "framework/platform/notifications/notification.h"

namespace Veltrane {

class IAppEvents;

/// A feature's reminders. Bind it under this interface; it is asked each time the game goes away.
class INotificationProvider {
 public:
  virtual ~INotificationProvider() = default;
  virtual std::vector<Notification> Notifications() = 0;
};

/// A provider that has reminders only while a game is loaded.
class BaseNotificationProvider : public Engine::Object, public INotificationProvider {
 public:
  static void Describe(Engine::TypeBuilder<BaseNotificationProvider>& type);
  std::vector<Notification> Notifications() override;

 protected:
  virtual std::vector<Notification> CreateNotifications() = 0;

 private:
  void Init();

  IAppEvents* _appEvents = nullptr;
  bool _gameLoaded = false;
};

}  // namespace Veltrane
