#pragma once

#include "engine/object/console.h"

namespace Engine {

/// Subscribes to Console::ReceivedOnAnyThread for as long as it lives, and may come and go while other threads log:
/// once its destructor has returned, its handler is not running and will not run again. Not from inside a handler.
class LogHook {
 public:
  explicit LogHook(Console::Listener::Handler handler);
  LogHook(const LogHook&) = delete;
  ~LogHook();

 private:
  Console::Listener::Handler _handler;
};

}  // namespace Engine
