/*
 * Passes Android log lines from a platform runner object to a single handler. The constructor
 * gives the runner a listener once; registering a handler swaps it into that listener and starts
 * the runner. Each line gets a type from its marker or priority letter and reaches the handler
 * with an empty stack trace.
 */
#include "framework/util/log/log_source.h"

#include <mutex>

namespace Veltrane {

using Engine::LogType;

/// Owns the handler: Android may call it while the source is being destroyed.
class LogcatLogSource::LogcatListenerDelegate final : public PhoneListener {
 public:
  LogcatListenerDelegate() : PhoneListener("com.veltrane.morvex.log.LogcatListener") {
    Answer("onLogReceived", &LogcatListenerDelegate::OnLogReceived);
    Answer("onLogsReceived", &LogcatListenerDelegate::OnLogsReceived);
  }

  void SetHandler(Handler handler) {
    std::lock_guard guard(_lock);
    // After the swap the parameter holds the old handler, which is therefore destroyed once the
    // lock is released.
    std::swap(_handler, handler);
  }

 private:
  void OnLogReceived(std::string line, std::string marker) {
    Hand(line, TypeOfMarker(marker.empty() ? ' ' : marker[0]));
  }
  void OnLogsReceived(std::vector<std::string> lines) {
    for (const std::string& line : lines) {
      // The priority letter is read at index 31, so a line of 31 characters or fewer counts as a
      // plain Log.
      Hand(line, line.size() > LogMessageHeaderLength ? TypeOfPriority(line[LogMessageHeaderLength]) : LogType::Log);
    }
  }

  static LogType TypeOfMarker(char marker) {
    switch (marker) {
      case 'e':
        return LogType::Error;
      case 'a':
        return LogType::Assert;
      case 'w':
        return LogType::Warning;
      case 'x':
        return LogType::Exception;
      default:
        return LogType::Log;
    }
  }

  static LogType TypeOfPriority(char priority) {
    switch (priority) {
      case 'E':
      case 'F':
        return LogType::Error;
      case 'W':
        return LogType::Warning;
      default:
        return LogType::Log;
    }
  }

  void Hand(const std::string& line, LogType type) {
    Handler handler;
    {
      std::lock_guard guard(_lock);
      // Copies the handler under the lock and calls it outside, so a handler can register or
      // unregister during its own call without a deadlock. A call already under way may still
      // finish after the handler was removed.
      handler = _handler;
    }
    handler(line, "", type);
  }

  std::mutex _lock;
  Handler _handler;
};

LogcatLogSource::LogcatLogSource()
    : _listener(std::make_shared<LogcatListenerDelegate>()),
      _logcatRunnerObject(PhoneClass("com.veltrane.morvex.log.LogcatRunner").New()) {
  _logcatRunnerObject.Call("setLogcatListener", _listener);
}

LogcatLogSource::~LogcatLogSource() {
  _listener->SetHandler(nullptr);
}

void LogcatLogSource::RegisterMessageHandler(const Handler& handler) {
  // Set before the start, so that the first line finds it. It replaces an earlier handler.
  _listener->SetHandler(handler);
  _logcatRunnerObject.Call("start");
}

// Ignores its argument: whichever handler is set gets removed, and the runner isn't told.
void LogcatLogSource::UnregisterMessageHandler(const Handler&) {
  _listener->SetHandler(nullptr);
}

void LogcatLogSource::SetMaxEntriesToDisplay(int count) {
  _logcatRunnerObject.Call("setMaxLogMessages", count);
}

void LogcatLogSource::SetUpdatePeriod(int milliseconds) {
  _logcatRunnerObject.Call("setUpdatePeriod", milliseconds);
}

}  // namespace Veltrane
