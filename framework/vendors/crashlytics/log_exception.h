#pragma once

#include <stdexcept>
#include <string>

namespace Veltrane {

/// A line of the log, in the form that the crash kit takes. It groups reports by the class.
class LogException : public std::runtime_error {
 public:
  LogException(const std::string& message, std::string stackTrace)
      : std::runtime_error(message), StackTrace(std::move(stackTrace)) {}
  std::string StackTrace;
};

class LogErrorException final : public LogException {
 public:
  using LogException::LogException;
};

class LogAssertException final : public LogException {
 public:
  using LogException::LogException;
};

/// An exception that was logged off the main thread.
class ThreadedException : public LogException {
 public:
  using LogException::LogException;
};

}  // namespace Veltrane
