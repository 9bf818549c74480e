/*
 * Builds the game's reminders from the configuration. When the game was loaded, each row of a
 * known kind gets a checker; Notifications later empties the list, lets the checkers fill it and
 * returns a copy. The checkers call back into this class, first EnsureQuietHours and then
 * AddNewNotification, which turns a date into a delay in seconds. Both rely on the data provider,
 * which is set whenever there are checkers.
 */
#include "game/features/reminders/notifications_manager.h"

#include "framework/core/appevents/app_events.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "framework/platform/notifications/notification_services.h"
#include "framework/util/log/log.h"
#include "game/features/reminders/notification_checkers.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/player/game_model.h"
#include "game/model/time/date_utils.h"

namespace Zelkin {

using Veltrane::DateTime;
using Veltrane::Notification;

namespace {

std::string DateText(const DateTime& date) {
  return Engine::Format("{0}-{1:00}-{2:00} {3:00}:{4:00}:{5:00}", date.Year(), date.Month(), date.Day(), date.Hour(),
                        date.Minute(), date.Second());
}

}  // namespace

void NotificationsManager::Describe(Engine::TypeBuilder<NotificationsManager>& type) {
  type.Required(&NotificationsManager::_notificationServices)
      .Required(&NotificationsManager::_appEvents)
      .Required(&NotificationsManager::_gameDataProxy)
      .Initializer(&NotificationsManager::ConnectAppEvents);
}

void NotificationsManager::ConnectAppEvents() {
  _appEvents->GameWillRestart().Add(0, Engine::Method<&NotificationsManager::OnGameWillRestart>(this));
  _appEvents->GameWasLoaded().Add(0, Engine::Method<&NotificationsManager::OnGameWasLoaded>(this));
}

void NotificationsManager::OnGameWasLoaded() {
  // Cleared before the early return, so that no checker of an earlier load is left without a data
  // provider.
  _notificationCheckers.clear();
  const GameConfig* config = _gameDataProxy->Config();
  _notificationDataProvider = config ? config->NotificationCollectionData : nullptr;
  if (!_notificationDataProvider) return;
  // Set before any reminder is created, since it is the default for notifications.
  Notification::SetDefaultMaxOffset(_notificationDataProvider->MaxOffsetSeconds());
  for (const NotificationData& row : _notificationDataProvider->GetNotificationDatas()) {
    if (row.Type == NotificationType::Hint) {
      // The checker keeps its own copy of the row but only a reference to this manager, which must
      // outlive it.
      _notificationCheckers.push_back(std::make_shared<HintNotificationChecker>(row, *this));
    } else if (row.Type == NotificationType::Daily) {
      _notificationCheckers.push_back(std::make_shared<GeneralNotificationChecker>(row, *this));
    }
  }
}

std::vector<Notification> NotificationsManager::Notifications() {
  // Emptied on each call, or the reminders of the previous one would come twice.
  _notifications.clear();
  const GameModel* model = _gameDataProxy->Model();
  if (!model || !model->NotificationModel.Enabled) return {};
  // Without the system's permission the checkers are not even asked.
  if (_notificationServices->AuthorizationStatus() != Veltrane::AuthorizationStatusType::Authorized) return {};
  for (const auto& checker : _notificationCheckers) checker->TrySend();
  return _notifications;
}

void NotificationsManager::AddNewNotification(std::int64_t seconds, std::string text, std::string channelId) {
  // A delay shorter than the minimum is raised to it.
  Notification& added = _notifications.emplace_back(std::max(seconds, MinTimeToShowNotificationSeconds),
                                                    Notification::OffsetType::Positive);
  added.Title = Veltrane::LocalizeTextKey(_notificationDataProvider->Title()).Localize();
  added.Message = std::move(text);
  added.ChannelID = std::move(channelId);
}

void NotificationsManager::AddNewNotification(const DateTime& date, const std::string& text,
                                              const std::string& channelId) {
  // The date must be in local time, like the clock it is compared with. The division drops
  // fractions, so a date less than one second ahead gives 0 and adds nothing.
  const std::int64_t delay = (date - DateUtils::NowLocal()).Ticks() / Veltrane::TimeSpan::TicksPerSecond;
  if (delay > 0) AddNewNotification(delay, text, channelId);
  LogD(Engine::Format("{0} Notification added ---> {1} - {2} - {3}", DateText(DateUtils::NowServer()), DateText(date),
                      channelId, text));
}

// With hours 9 and 21, 7:15 moves to 9:00 of the same day, 15:00 stays, and 22:40 moves to 9:00 of
// the next day. 21:00 itself is already quiet.
DateTime NotificationsManager::EnsureQuietHours(const DateTime& date) const {
  const int firstHour = _notificationDataProvider->MinHourToSend();
  const DateTime morning = date.Date() + std::chrono::hours(firstHour);
  if (date.Hour() < firstHour) return morning;
  return date.Hour() < _notificationDataProvider->MaxHourToSend() ? date : morning + std::chrono::days(1);
}

}  // namespace Zelkin
