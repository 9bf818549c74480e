#pragma once

#include "game/features/reminders/notification_collection_data.h"

namespace Zelkin {

class NotificationsManager;

/// Turns one row of the configuration into dated reminders.
class INotificationChecker {
 public:
  virtual ~INotificationChecker() = default;
  virtual bool CanBeSent() const = 0;
  virtual void TrySend() = 0;
};

class BaseNotificationChecker : public INotificationChecker {
 public:
  BaseNotificationChecker(NotificationData data, NotificationsManager& manager)
      : _notificationData(std::move(data)), _notificationsManager(manager) {}

  bool CanBeSent() const final { return _notificationData.Enabled; }
  void TrySend() final {
    if (CanBeSent()) Send();
  }

 protected:
  static constexpr const char* Channel = "generic";
  virtual void Send() = 0;

  NotificationData _notificationData;
  NotificationsManager& _notificationsManager;
};

/// A fixed text after a delay.
class GeneralNotificationChecker final : public BaseNotificationChecker {
 public:
  using BaseNotificationChecker::BaseNotificationChecker;

 private:
  void Send() override;
};

/// Gives away a word of the level in progress, after a delay or at a time of day, on several days running.
class HintNotificationChecker final : public BaseNotificationChecker {
 public:
  using BaseNotificationChecker::BaseNotificationChecker;

 private:
  void Send() override;
};

}  // namespace Zelkin
