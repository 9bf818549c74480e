#pragma once

#include <exception>
#include <string>

#include "engine/object/console.h"
#include "engine/object/failure.h"
#include "engine/object/text.h"

namespace Veltrane {

/// Writes lines of the gRPC layer to the engine's log, for whoever debugs a connection.
class GRPCEnjinLogger {
 public:
  static constexpr const char* Prefix = "[GRPC] ";

  template <class T>
  GRPCEnjinLogger& ForType() {
    return *this;
  }

  // Each takes a text, or a format and its values.
  void Debug(const std::string& format, const auto&... values) const { Info(format, values...); }
  void Info(const std::string& format, const auto&... values) const { Engine::Console::Info(Line(format, values...)); }
  void Warning(const std::string& format, const auto&... values) const {
    Engine::Console::Warning(Line(format, values...));
  }
  void Error(const std::string& format, const auto&... values) const {
    Engine::Console::Error(Line(format, values...));
  }

  void Warning(std::exception_ptr exception, const std::string& text) const {
    Warning("{0} {1}", text, Engine::Failure(exception).ToString());
  }
  void Error(std::exception_ptr exception, const std::string& text) const {
    Error("{0} {1}", text, Engine::Failure(exception).ToString());
  }

 private:
  static std::string Line(const std::string& text) { return Prefix + text; }
  static std::string Line(const std::string& format, const auto&... values) {
    return Prefix + Engine::Format(format, values...);
  }
};

}  // namespace Veltrane
