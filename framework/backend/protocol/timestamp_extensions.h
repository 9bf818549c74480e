#pragma once

#include "framework/backend/protocol/messages.h"
#include "framework/util/time/date_time.h"

namespace Veltrane {

/// Points in time as the backend's messages carry them.
class TimestampExtensions {
 public:
  static google::protobuf::Timestamp ToTimestamp(const DateTime& utc);
  /// Throws std::out_of_range for one that no date can hold.
  static DateTime ToDateTime(const google::protobuf::Timestamp& timestamp);
  static bool IsValid(const google::protobuf::Timestamp& timestamp);
  /// On the game clock.
  static google::protobuf::Timestamp Now();
};

}  // namespace Veltrane
