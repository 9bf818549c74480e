/*
 * Forwards log lines from the static facade to one replaceable logger. Overloads with a tag put it
 * in brackets before the message, then call the overload without one. Verbose, debug and info
 * lines all reach the logger through Log, so it can't tell these levels apart. The level is
 * checked in the macros alone, so a direct call is forwarded in every build.
 */
#include "framework/util/log/log.h"

#include "engine/object/console.h"
#include "engine/object/text.h"

namespace Veltrane {

namespace {

class DefaultLogger final : public ILogger {
 public:
  void Log(std::string_view message, const Engine::Object* context) override {
    Engine::Console::Info(message, context);
  }
  void LogWarning(std::string_view message, const Engine::Object* context) override {
    Engine::Console::Warning(message, context);
  }
  void LogError(std::string_view message, const Engine::Object* context) override {
    Engine::Console::Error(message, context);
  }
  void LogException(std::exception_ptr exception, const Engine::Object* context) override {
    Engine::Console::Exception(exception, context);
  }
};

DefaultLogger defaultLogger;
// Never null, since SetLogger turns null into the default; the methods below rely on that. It
// doesn't own the logger.
ILogger* logger = &defaultLogger;

std::string Tagged(std::string_view tag, std::string_view message) {
  return Engine::Format("[{0}] {1}", tag, message);
}

}  // namespace

void Log::SetLogger(ILogger* replacement) {
  logger = replacement ? replacement : &defaultLogger;
}

void Log::v(std::string_view message, Context context) {
  logger->Log(message, context);
}
void Log::v(std::string_view tag, std::string_view message, Context context) {
  v(Tagged(tag, message), context);
}
void Log::d(std::string_view message, Context context) {
  logger->Log(message, context);
}
void Log::d(std::string_view tag, std::string_view message, Context context) {
  d(Tagged(tag, message), context);
}
void Log::i(std::string_view message, Context context) {
  logger->Log(message, context);
}
void Log::i(std::string_view tag, std::string_view message, Context context) {
  i(Tagged(tag, message), context);
}
void Log::w(std::string_view message, Context context) {
  logger->LogWarning(message, context);
}
void Log::w(std::string_view tag, std::string_view message, Context context) {
  w(Tagged(tag, message), context);
}
void Log::e(std::string_view message, Context context) {
  logger->LogError(message, context);
}
void Log::e(std::string_view tag, std::string_view message, Context context) {
  e(Tagged(tag, message), context);
}
void Log::x(std::exception_ptr exception, Context context) {
  logger->LogException(exception, context);
}
void Log::x(const std::exception& exception, Context context) {
  try {
    // Rethrows the exception being handled to get at its object. The check is needed because a
    // bare throw with no current exception ends the program.
    if (std::current_exception()) throw;
  } catch (const std::exception& caught) {
    // The same address means the argument is the exception being handled, so its own pointer, with
    // its full type, can be logged. Any other exception falls through to the last line.
    if (&caught == &exception) return x(std::current_exception(), context);
  } catch (...) {
  }
  x(std::make_exception_ptr(std::runtime_error(exception.what())), context);  // only the message can be preserved
}

}  // namespace Veltrane
