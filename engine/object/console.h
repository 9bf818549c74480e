#pragma once

#include <exception>
#include <string_view>

#include "engine/object/event.h"

namespace Engine {

enum class LogType { Error = 0, Assert = 1, Warning = 2, Log = 3, Exception = 4 };

/// The engine's own log: lines for whoever runs the program, and for listeners. Any thread may write.
class Console {
 public:
  /// Message, stack trace (may be empty) and kind of a line.
  using Listener = Event<const std::string&, const std::string&, LogType>;

  static void Info(std::string_view message, const Object* about = nullptr);
  static void Warning(std::string_view message, const Object* about = nullptr);
  static void Error(std::string_view message, const Object* about = nullptr);
  static void Exception(std::exception_ptr exception, const Object* about = nullptr);
  /// For an error that would repeat every frame: logged the first time only.
  static void ErrorOnce(std::string_view message);
  /// Forgets what ErrorOnce wrote. Each Loop starts with this.
  static void ResetErrorOnce();
  static void Write(LogType type, std::string_view message, const Object* about = nullptr);

  /// Lines written on the main thread.
  static Listener& Received();
  /// Every line, on the thread that wrote it. Subscribe and unsubscribe on the main thread, before others log.
  static Listener& ReceivedOnAnyThread();

  /// The thread that runs the game: the program's first, unless MakeMainThread names another.
  static bool IsMainThread();
  static void MakeMainThread();
};

}  // namespace Engine
