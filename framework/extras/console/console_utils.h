#pragma once

#include <exception>
#include <string_view>

#include "engine/object/failure.h"
#include "engine/object/text.h"
#include "framework/util/log/log.h"

namespace Veltrane {

/// What console commands write with. In this build only errors go anywhere: to the log.
class ConsoleUtils {
 public:
  static inline int Verbose = 0;

  static void WriteErrorLine(std::string_view format, const auto&... arguments) {
    Log::e(Engine::Format(format, arguments...));
  }

  /// Exceptions carry no stack trace: when verbose, their nested causes follow instead.
  static void WriteException(std::exception_ptr exception, std::string_view message = {}) {
    if (!message.empty()) Log::e(message);
    const Engine::Failure failure(std::move(exception));
    Log::e(failure.TypeName + ": " + failure.Message);
    if (Verbose > 0 && failure.Cause) Log::e(Engine::Failure(failure.Cause).ToString());
  }

  static void WriteException(const std::exception& exception, std::string_view message = {}) {
    if (!message.empty()) Log::e(message);
    Log::x(exception);
  }

  static void WriteInfoLine(const auto&...) {}
  static void WriteSuccessLine(const auto&...) {}
  static void WriteDebugLine(const auto&...) {}
  static void WriteOutput(const auto&...) {}
  static void SetForegroundColor(const auto&) {}
  static void ResetColor() {}
};

}  // namespace Veltrane
