#pragma once

#include <exception>
#include <string_view>

#include "engine/object/object.h"

namespace Veltrane {

/// Where log lines go.
class ILogger {
 public:
  virtual ~ILogger() = default;
  virtual void Log(std::string_view message, const Engine::Object* context) = 0;
  virtual void LogWarning(std::string_view message, const Engine::Object* context) = 0;
  virtual void LogError(std::string_view message, const Engine::Object* context) = 0;
  virtual void LogException(std::exception_ptr exception, const Engine::Object* context) = 0;
};

/// The logging facade. Use the macros below, which compile out disabled levels along with their arguments:
///
///   LogW("Economy", Format("There is no currency {0}", id));
///
/// Each takes a message, or a tag and a message, then an optional context object. LogX takes an exception.
class Log {
 public:
  enum Level { Verbose, Debug, Info, Warning, Error, None };
  /// The most verbose level of this build.
#if defined(MORVEX_LOG_VERBOSE)
  static constexpr Level Lowest = Verbose;
#elif defined(MORVEX_LOG_DEBUG)
  static constexpr Level Lowest = Debug;
#elif defined(MORVEX_LOG_INFO)
  static constexpr Level Lowest = Info;
#elif defined(MORVEX_LOG_WARNING)
  static constexpr Level Lowest = Warning;
#elif defined(MORVEX_LOG_ERROR)
  static constexpr Level Lowest = Error;
#else
  static constexpr Level Lowest = None;
#endif

  using Context = const Engine::Object*;
  static void v(std::string_view message, Context context = nullptr);
  static void v(std::string_view tag, std::string_view message, Context context = nullptr);
  static void d(std::string_view message, Context context = nullptr);
  static void d(std::string_view tag, std::string_view message, Context context = nullptr);
  static void i(std::string_view message, Context context = nullptr);
  static void i(std::string_view tag, std::string_view message, Context context = nullptr);
  static void w(std::string_view message, Context context = nullptr);
  static void w(std::string_view tag, std::string_view message, Context context = nullptr);
  static void e(std::string_view message, Context context = nullptr);
  static void e(std::string_view tag, std::string_view message, Context context = nullptr);
  static void x(std::exception_ptr exception, Context context = nullptr);
  static void x(const std::exception& exception, Context context = nullptr);

  /// Replaces the logger, which must outlive its use. Null restores the default, the engine's console.
  static void SetLogger(ILogger* logger);
};

#define ZELKIN_LOG(level, function, ...)                                                                     \
  do {                                                                                                       \
    if constexpr (::Veltrane::Log::Lowest <= ::Veltrane::Log::level) ::Veltrane::Log::function(__VA_ARGS__); \
  } while (false)
#define LogV(...) ZELKIN_LOG(Verbose, v, __VA_ARGS__)
#define LogD(...) ZELKIN_LOG(Debug, d, __VA_ARGS__)
#define LogI(...) ZELKIN_LOG(Info, i, __VA_ARGS__)
#define LogW(...) ZELKIN_LOG(Warning, w, __VA_ARGS__)
#define LogE(...) ZELKIN_LOG(Error, e, __VA_ARGS__)
#define LogX(...) ZELKIN_LOG(Error, x, __VA_ARGS__)

/// A no-op replacement for Log.
class EmptyLog {
 public:
  static void v(const auto&...) {}
  static void d(const auto&...) {}
  static void i(const auto&...) {}
  static void w(const auto&...) {}
  static void e(const auto&...) {}
  static void x(const auto&...) {}
  static void SetLogger(ILogger*) {}
};

}  // namespace Veltrane
