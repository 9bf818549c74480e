/*
 * Reads the "notifications" section of the configuration into a NotificationCollectionData. The
 * globals come first, and the rows are read only if all of them are there. Each row goes through
 * NotificationDataParser, which turns its type and time from text into values; a row where this
 * fails is skipped and the rest still count.
 */
#include "game/features/reminders/notification_collection_data.h"

#include <algorithm>

#include "framework/util/log/log.h"
#include "game/model/config/globals_config_parser.h"

namespace Zelkin {

using Veltrane::Attr;

namespace {

/// By its exact name, or by number.
std::optional<NotificationType> ParseNotificationType(std::string_view text) {
  for (const auto& type : Engine::Type::Of<NotificationType>().Enumerators) {
    // "Hint" and "1" both give Hint, while "hint" gives none.
    if (text == type.Name || text == Engine::ToText(type.Value)) return static_cast<NotificationType>(type.Value);
  }
  return std::nullopt;
}

// "18:30" has a colon and becomes 18 + 30 / 60 = 18.5 with FixedTime; "3600" has none and stays a
// delay of 3600 seconds.
bool ParseNotificationTime(std::string_view text, NotificationData& data) {
  const std::size_t colon = text.find(':');
  data.FixedTime = colon != std::string_view::npos;
  const auto whole = Engine::ParseNumber<int>(text.substr(0, colon));
  // Without a colon the 0 becomes a filled optional, so a plain delay passes the check below.
  const auto minutes = data.FixedTime ? Engine::ParseNumber<int>(text.substr(colon + 1)) : 0;
  if (!whole || !minutes) return false;
  data.Time = static_cast<float>(*whole) + static_cast<float>(*minutes) / 60;
  return true;
}

}  // namespace

void Describe(Engine::EnumBuilder<NotificationType>& values) {
  using enum NotificationType;
  // ParseNotificationType searches this list, so a type left out here is not recognised in a row.
  values.Values<Daily, Hint, Count>();
}

std::shared_ptr<NotificationCollectionData> NotificationConfigParser::Parse(const Attr& config) {
  auto data = std::make_shared<NotificationCollectionData>();
  const Attr section = config["notifications"];
  if (!section.IsDic()) return data;

  const GlobalsMap globals = GlobalsConfigParser::ParseGlobalJson(section["globals"]);
  bool isComplete = true;
  const auto read = [&](const char* name, auto& value) {
    // The value passed in is its own default, so a missing global leaves it as it was. Reading
    // goes on after a miss, which puts every missing name in the log.
    value = GlobalsConfigParser::GetGlobalOrDefaultValue(globals, name, value);
    if (globals.contains(name)) return;
    LogE(Engine::Format("There will be no reminders: their global \"{0}\" is missing", name));
    isComplete = false;
  };
  read("title", data->_title);
  read("max_offset_seconds", data->_maxOffsetSeconds);
  read("total_daily_days", data->_totalDailyDays);
  read("total_time_to_relax_days", data->_lastReminderOffsetDays);
  read("max_hour_to_send", data->_maxHourToSend);
  read("min_hour_to_send", data->_minHourToSend);
  // Rows must not be used with missing globals: with both hours still 0, EnsureQuietHours would
  // move each date to the next midnight.
  if (!isComplete) return data;

  for (const Attr& entry : section["notification_data"].AsList()) {
    std::optional<NotificationData> row = NotificationDataParser::Parse(entry);
    if (!row) continue;
    if (std::ranges::find(data->_rows, row->Id, &NotificationData::Id) == data->_rows.end()) {
      data->_rows.push_back(std::move(*row));
    } else {
      LogE(Engine::Format("There are two reminders \"{0}\"; the first one counts", row->Id));
    }
  }
  return data;
}

std::optional<NotificationData> NotificationDataParser::Parse(const Attr& row) {
  const auto type = ParseNotificationType(row["type"].ToString());
  if (!type) return std::nullopt;
  // Time and FixedTime are not set here; ParseNotificationTime fills them in below.
  NotificationData data{.Id = row["id"].ToString(),
                        .Message = row["message"].ToString(),
                        .Enabled = row["enabled"].ToBool(),
                        .Type = *type,
                        .Repeat = row["repeat"].ToInt()};
  const std::string time = row["time_v2"].ToString();
  if (ParseNotificationTime(time, data)) return data;
  LogE(Engine::Format("The reminder \"{0}\" is left out: \"{1}\" is no time", data.Id, time));
  return std::nullopt;
}

}  // namespace Zelkin
