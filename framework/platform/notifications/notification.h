#pragma once

#include <cstdint>
#include <string>

namespace Veltrane {

/// A reminder that the device shows while the game is away. A random offset spreads the players' returns over time.
class Notification {
 public:
  /// Whether the offset is left out, taken from the delay or added to it.
  enum class OffsetType { None, Negative, Positive };

  Notification(std::int64_t fireDelay, OffsetType offsetType);

  static std::uint32_t GenerateId();
  /// In seconds, for notifications made from now on; at first two hours.
  static void SetDefaultMaxOffset(int seconds) { _defaultMaxOffset = seconds; }
  /// Draws the offset again.
  void SetMaxOffset(int seconds);

  /// Seconds from the moment of scheduling, with the offset.
  std::int64_t FireDelay() const;
  void SetFireDelay(std::int64_t seconds) { _fireDelay = seconds; }

  std::string ToString() const;

  std::uint32_t Id = GenerateId();
  std::string Title;
  std::string Message;
  std::string ChannelID;

 private:
  static inline int _defaultMaxOffset = 7200;
  std::int64_t _fireDelay;
  std::int64_t _randomOffset = 0;
  OffsetType _offsetType;
};

}  // namespace Veltrane
