#pragma once

#include <memory>

#include "engine/object/console.h"
#include "engine/object/object.h"
#include "framework/util/phone/phone.h"

namespace Veltrane {

/// Passes each line of a log stream to a handler: message, stack trace and type.
class ILogSource {
 public:
  using Handler = Engine::Console::Listener::Handler;

  virtual ~ILogSource() = default;
  virtual std::string Name() const = 0;
  virtual void RegisterMessageHandler(const Handler& handler) = 0;
  virtual void UnregisterMessageHandler(const Handler& handler) = 0;
};

/// The engine's own log.
class EnjinLogSource : public Engine::Object, public ILogSource {
 public:
  std::string Name() const override { return "Log"; }
  void RegisterMessageHandler(const Handler& handler) override { Engine::Console::Received() += handler; }
  void UnregisterMessageHandler(const Handler& handler) override { Engine::Console::Received() -= handler; }
};

/// The Android system log. Its single handler is called on a platform thread.
class LogcatLogSource : public Engine::Object, public ILogSource {
 public:
  static constexpr std::size_t LogMessageHeaderLength = 31;

  LogcatLogSource();
  ~LogcatLogSource() override;

  std::string Name() const override { return "Logcat"; }
  void RegisterMessageHandler(const Handler& handler) override;
  void UnregisterMessageHandler(const Handler& handler) override;
  void SetMaxEntriesToDisplay(int count);
  void SetUpdatePeriod(int milliseconds);

 private:
  class LogcatListenerDelegate;

  std::shared_ptr<LogcatListenerDelegate> _listener;
  PhoneObject _logcatRunnerObject;
};

}  // namespace Veltrane
