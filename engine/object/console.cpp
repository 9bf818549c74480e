/*
 * Prints log lines to stderr and then hands them to listeners. Info, Warning, Error and Exception
 * end in Write, which prints under one lock, raises the any-thread listeners under a second, and
 * raises the main-thread listeners, without a lock, if it runs on the main thread. The first lock
 * is released before listeners run, so a listener may log too.
 */
#include "engine/object/console.h"

#include <cstdio>
#include <mutex>
#include <thread>
#include <unordered_set>

#include "engine/object/failure.h"
#include "engine/object/log_hook.h"
#include "engine/object/text.h"

namespace Engine {

namespace {
std::mutex writing;
std::mutex hooking;  // held while the listeners of all threads run or change
std::thread::id mainThread = std::this_thread::get_id();
std::unordered_set<std::string> writtenOnce;

std::string ContextOf(const Object* about) {
  const std::string context = about ? about->LogContext() : "";
  return context.empty() ? "" : " [" + context + "]";
}

/// Listeners may show colour tags, a terminal does not.
std::string WithoutColors(std::string text) {
  // Erases from the start of a tag through its '>', so "<color=red>hi</color>" becomes "hi". A tag
  // without a '>' stays.
  for (const char* tag : {"<color=", "</color"}) {
    for (std::size_t at = 0, end; (at = text.find(tag, at)) != text.npos && (end = text.find('>', at)) != text.npos;) {
      text.erase(at, end + 1 - at);
    }
  }
  return text;
}
}  // namespace

Console::Listener& Console::Received() {
  static Listener received;
  return received;
}

Console::Listener& Console::ReceivedOnAnyThread() {
  static Listener received;
  return received;
}

bool Console::IsMainThread() {
  return std::this_thread::get_id() == mainThread;
}
void Console::MakeMainThread() {
  mainThread = std::this_thread::get_id();
}

void Console::Write(LogType type, std::string_view message, const Object* about) {
  // Indexed by the value of LogType, so the order must follow the enum: Log is 3 and gives "info".
  constexpr const char* names[] = {"error", "assert", "warning", "info", "exception"};
  const std::string text(message);
  const std::string context = ContextOf(about);
  {
    std::lock_guard guard(writing);
    std::fprintf(stderr, "%s: %s%s\n", names[static_cast<int>(type)], WithoutColors(text).c_str(), context.c_str());
  }
  thread_local bool telling = false;
  if (telling) return;  // a listener that writes itself is not told of it
  telling = true;
  const std::string noTrace;
  const auto tell = [&](const Listener& listeners) {
    try {
      listeners.Raise(text, noTrace, type);
    } catch (...) {  // a failing listener must not fail whoever logs; the line itself is written
    }
  };
  {
    std::lock_guard guard(hooking);
    tell(ReceivedOnAnyThread());
  }
  if (IsMainThread()) tell(Received());
  telling = false;
}

void Console::Info(std::string_view message, const Object* about) {
  Write(LogType::Log, message, about);
}
void Console::Warning(std::string_view message, const Object* about) {
  Write(LogType::Warning, message, about);
}
void Console::Error(std::string_view message, const Object* about) {
  Write(LogType::Error, message, about);
}
void Console::Exception(std::exception_ptr exception, const Object* about) {
  // The context goes into the message, so that listeners get it too; handing on `about` as well
  // would print it twice.
  Write(LogType::Exception, Failure(exception).ToString() + ContextOf(about));
}

void Console::ResetErrorOnce() {
  std::lock_guard guard(writing);
  writtenOnce.clear();
}

void Console::ErrorOnce(std::string_view message) {
  {
    std::lock_guard guard(writing);
    if (!writtenOnce.emplace(message).second) return;
  }
  // Called after the lock is released, since Write takes the same mutex, which is not recursive.
  Error(message);
}

LogHook::LogHook(Console::Listener::Handler handler) : _handler(std::move(handler)) {
  // Waits until no other thread is raising these listeners, and keeps raises out while the list
  // changes.
  std::lock_guard guard(hooking);
  Console::ReceivedOnAnyThread() += _handler;
}

LogHook::~LogHook() {
  std::lock_guard guard(hooking);
  Console::ReceivedOnAnyThread() -= _handler;
}

}  // namespace Engine
