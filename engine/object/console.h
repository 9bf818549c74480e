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
  /// An error that would come again and again, every frame: written the first time only.
  static void ErrorOnce(std::string_view message);
  static void Write(LogType type, std::string_view message, const Object* about = nullptr);

  /// Lines written on the main thread.
  static Listener& Received();
  /// Every line, on the thread that wrote it. Handlers come and go on the main thread, before others write.
  static Listener& ReceivedOnAnyThread();

  /// The thread that runs the game: the one that first asked, unless it is said otherwise.
  static bool IsMainThread();
  static void MakeMainThread();
};

}  // namespace Engine
