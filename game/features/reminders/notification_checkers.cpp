/*
 * Works out the date and the text of a configured reminder and hands both to the
 * NotificationsManager, after moving the date out of the quiet hours.
 */
#include "game/features/reminders/notification_checkers.h"

#include <cmath>

#include "framework/core/services/services.h"
#include "framework/platform/locale/text/localize_text_key.h"
#include "game/features/reminders/notifications_manager.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/time/date_utils.h"

namespace Zelkin {

using Veltrane::DateTime;
using Veltrane::LocalizeTextKey;
using Veltrane::TimeSpan;

void GeneralNotificationChecker::Send() {
  const DateTime date = DateUtils::NowLocal() + TimeSpan::FromSeconds(static_cast<double>(_notificationData.Time));
  _notificationsManager.AddNewNotification(_notificationsManager.EnsureQuietHours(date),
                                           LocalizeTextKey(_notificationData.Message).Localize(), Channel);
}

void HintNotificationChecker::Send() {
  const auto word = PlayedMode().NotificationHintWord();
  // Without a word to give away there is no hint.
  if (!word) return;
  const std::string text = LocalizeTextKey(_notificationData.Message).AddParamText(*word).Localize();

  const DateTime now = DateUtils::NowLocal();
  DateTime date = now + TimeSpan::FromSeconds(static_cast<double>(_notificationData.Time));
  if (_notificationData.FixedTime) {
    // 18.5 becomes 1110 minutes after midnight. Rounding matters because a time such as 18:06 has
    // no exact float. If that time has passed today, the first hint comes tomorrow.
    date = now.Date() + std::chrono::minutes(std::lround(_notificationData.Time * 60));
    if (date < now) date = date + std::chrono::days(1);
  }
  date = _notificationsManager.EnsureQuietHours(date);
  // Repeat 3 adds the days 0, 1 and 2, all at the hour already moved out of the quiet hours; 0
  // adds none.
  for (int day = 0; day < _notificationData.Repeat; ++day) {
    _notificationsManager.AddNewNotification(date + std::chrono::days(day), text, Channel);
  }
}

}  // namespace Zelkin
