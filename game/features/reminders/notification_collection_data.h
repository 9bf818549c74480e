#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/object/type.h"
#include "framework/data/attr/attr.h"

namespace Zelkin {

enum class NotificationType { Daily = 0, Hint = 1, Count = 2 };
void Describe(Engine::EnumBuilder<NotificationType>& values);

/// One reminder of the configuration.
struct NotificationData {
  std::string Id;
  float Time = 0;       // the hour of the day with FixedTime (18.5 is 18:30), else a delay in seconds
  std::string Message;  // a text key
  bool Enabled = false;
  bool FixedTime = false;
  NotificationType Type = NotificationType::Daily;
  int Repeat = 0;  // on how many days a hint comes
};

class IGameNotificationDataProvider {
 public:
  virtual ~IGameNotificationDataProvider() = default;
  /// The text key of every reminder's title.
  virtual const std::string& Title() const = 0;
  /// The largest random delay added to a reminder.
  virtual int MaxOffsetSeconds() const = 0;
  virtual int TotalDailyDays() const = 0;
  virtual int LastReminderOffsetDays() const = 0;
  /// No reminder comes from MaxHourToSend until MinHourToSend of the next day.
  virtual int MaxHourToSend() const = 0;
  virtual int MinHourToSend() const = 0;
  virtual const std::vector<NotificationData>& GetNotificationDatas() const = 0;
};

/// The "notifications" section of the configuration document.
class NotificationCollectionData final : public IGameNotificationDataProvider {
 public:
  const std::string& Title() const override { return _title; }
  int MaxOffsetSeconds() const override { return _maxOffsetSeconds; }
  int TotalDailyDays() const override { return _totalDailyDays; }
  int LastReminderOffsetDays() const override { return _lastReminderOffsetDays; }
  int MaxHourToSend() const override { return _maxHourToSend; }
  int MinHourToSend() const override { return _minHourToSend; }
  const std::vector<NotificationData>& GetNotificationDatas() const override { return _rows; }

 private:
  friend struct NotificationConfigParser;

  std::string _title;
  int _maxOffsetSeconds = 0, _totalDailyDays = 0, _lastReminderOffsetDays = 0, _maxHourToSend = 0, _minHourToSend = 0;
  std::vector<NotificationData> _rows;
};

struct NotificationConfigParser {
  /// From the document's "config". A missing section gives no reminders; so does, with an error in the log, one that
  /// lacks a global. A row that repeats an id is logged and left out.
  static std::shared_ptr<NotificationCollectionData> Parse(const Veltrane::Attr& config);
};

struct NotificationDataParser {
  /// None for an unknown type, and, with an error in the log, for a time that is neither seconds nor "18:30".
  static std::optional<NotificationData> Parse(const Veltrane::Attr& row);
};

}  // namespace Zelkin
