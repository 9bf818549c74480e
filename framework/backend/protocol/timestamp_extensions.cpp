/*
 * Converts between dates, counted in ticks of 100 nanoseconds, and protobuf timestamps, counted in
 * seconds and nanoseconds from the epoch.
 */
#include "framework/backend/protocol/timestamp_extensions.h"

#include <google/protobuf/timestamp.pb.h>

#include "framework/util/time/time_utils.h"

namespace Veltrane {

namespace {
constexpr int kNanosPerTick = 100;
constexpr std::int64_t kEpochSeconds = TimeUtils::Epoch.Ticks() / TimeSpan::TicksPerSecond;
constexpr std::int64_t kLastSecond = 253'402'300'799;  // of year 9999
}  // namespace

// Half a second before the epoch becomes -1 seconds and 500,000,000 nanoseconds: the remainder is
// taken from the whole tick count, so the nanoseconds do not turn negative before the epoch.
google::protobuf::Timestamp TimestampExtensions::ToTimestamp(const DateTime& utc) {
  google::protobuf::Timestamp timestamp;
  timestamp.set_seconds(utc.Ticks() / TimeSpan::TicksPerSecond - kEpochSeconds);
  timestamp.set_nanos(static_cast<int>(utc.Ticks() % TimeSpan::TicksPerSecond) * kNanosPerTick);
  return timestamp;
}

bool TimestampExtensions::IsValid(const google::protobuf::Timestamp& timestamp) {
  // The lower limit is the second of tick zero.
  return timestamp.seconds() >= -kEpochSeconds && timestamp.seconds() <= kLastSecond && timestamp.nanos() >= 0 &&
         timestamp.nanos() < 1'000'000'000;
}

DateTime TimestampExtensions::ToDateTime(const google::protobuf::Timestamp& timestamp) {
  // The check comes first because it also keeps the multiplication below within 64 bits.
  if (!IsValid(timestamp)) throw std::out_of_range("The timestamp is no valid date");
  // Nanoseconds short of a full tick are dropped: 250 become 2 ticks, which convert back to 200.
  return TimeUtils::Epoch +
         TimeSpan(timestamp.seconds() * TimeSpan::TicksPerSecond + timestamp.nanos() / kNanosPerTick);
}

google::protobuf::Timestamp TimestampExtensions::Now() {
  return ToTimestamp(TimeUtils::Now());
}

}  // namespace Veltrane
