#pragma once

#include <cstdint>
#include <optional>

#include "engine/object/type.h"

namespace Veltrane {

class IAppEvents;
class IRestarter;

/// Restarts the game when it resumes after a long time in the background.
class IBackgroundRestartService {
 public:
  virtual ~IBackgroundRestartService() = default;
  virtual bool Enabled() const = 0;
  /// In seconds; a negative value turns the service off.
  virtual std::int64_t MaxBackgroundTime() const = 0;
  virtual void SetMaxBackgroundTime(std::int64_t seconds) = 0;
};

class BackgroundRestartService final : public Engine::Object, public IBackgroundRestartService {
 public:
  static void Describe(Engine::TypeBuilder<BackgroundRestartService>& type);

  bool Enabled() const override { return _maxBackgroundTime >= 0; }
  std::int64_t MaxBackgroundTime() const override { return _maxBackgroundTime; }
  void SetMaxBackgroundTime(std::int64_t seconds) override { _maxBackgroundTime = seconds; }

 private:
  void InitService();
  void OnWillGoBackground();
  void OnWasOnBackground();

  IAppEvents* _appEvents = nullptr;
  IRestarter* _restarter = nullptr;
  std::int64_t _maxBackgroundTime = 0;
  std::optional<std::int64_t> _backgroundTimestamp;
};

}  // namespace Veltrane
