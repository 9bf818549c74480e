#pragma once

#include <cstdint>

#include "engine/object/object.h"

namespace Veltrane {

/// Lets a developer's code shift the game's clocks; nothing in the program does. The offsets are seconds, and count only
/// while it is enabled.
class IDebugPreferences {
 public:
  virtual ~IDebugPreferences() = default;
  virtual bool FakeTimestampEnabled() const = 0;
  virtual void SetFakeTimestampEnabled(bool enabled) = 0;
  virtual std::int64_t FakeTimestampServerOffset() const = 0;
  virtual void SetFakeTimestampServerOffset(std::int64_t seconds) = 0;
  virtual std::int64_t FakeTimestampLocalOffset() const = 0;
  virtual void SetFakeTimestampLocalOffset(std::int64_t seconds) = 0;
  virtual void Save() = 0;
};

/// Saves nothing.
class DebugPreferencesEmpty final : public Engine::Object, public IDebugPreferences {
 public:
  bool FakeTimestampEnabled() const override { return _enabled; }
  void SetFakeTimestampEnabled(bool enabled) override { _enabled = enabled; }
  std::int64_t FakeTimestampServerOffset() const override { return _serverOffset; }
  void SetFakeTimestampServerOffset(std::int64_t seconds) override { _serverOffset = seconds; }
  std::int64_t FakeTimestampLocalOffset() const override { return _localOffset; }
  void SetFakeTimestampLocalOffset(std::int64_t seconds) override { _localOffset = seconds; }
  void Save() override {}

 private:
  bool _enabled = false;
  std::int64_t _serverOffset = 0, _localOffset = 0;
};

}  // namespace Veltrane
