#pragma once

#include <memory>
#include <vector>

#include "framework/platform/notifications/notification_provider.h"
#include "framework/util/time/date_time.h"

namespace Veltrane {
class INotificationServices;
}

namespace Zelkin {

class GameDataProxy;
class IGameNotificationDataProvider;
class INotificationChecker;

/// The game's reminders, worked out each time it goes away. All dates are on the device's wall clock.
class NotificationsManager final : public Engine::Object, public Veltrane::INotificationProvider {
 public:
  static void Describe(Engine::TypeBuilder<NotificationsManager>& type);
  static constexpr std::int64_t MinTimeToShowNotificationSeconds = 5;

  /// None while no game is loaded, without permission, or with the player's switch off.
  std::vector<Veltrane::Notification> Notifications() override;

  // For the checkers
  void AddNewNotification(std::int64_t seconds, std::string text, std::string channelId);
  /// A date that is not in the future adds nothing.
  void AddNewNotification(const Veltrane::DateTime& date, const std::string& text, const std::string& channelId);
  /// Moves a date in the night to the morning that follows it.
  Veltrane::DateTime EnsureQuietHours(const Veltrane::DateTime& date) const;

 private:
  void ConnectAppEvents();
  void OnGameWasLoaded();
  void OnGameWillRestart() { _notificationCheckers.clear(); }

  Veltrane::INotificationServices* _notificationServices = nullptr;
  Veltrane::IAppEvents* _appEvents = nullptr;
  GameDataProxy* _gameDataProxy = nullptr;

  std::shared_ptr<const IGameNotificationDataProvider> _notificationDataProvider;
  std::vector<std::shared_ptr<INotificationChecker>> _notificationCheckers;  // none while no game is loaded
  std::vector<Veltrane::Notification> _notifications;
};

}  // namespace Zelkin
