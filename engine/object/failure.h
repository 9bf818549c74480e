#pragma once

#include <exception>
#include <string>

namespace Engine {

/// What a caught failure says of itself; also of one that is no std::exception.
struct Failure {
  explicit Failure(std::exception_ptr exception);
  std::string TypeName;  // without its namespace
  std::string Message;
  std::exception_ptr Cause;  // the exception that it was thrown for (std::throw_with_nested), or none

  /// "TypeName: message", causes included.
  std::string ToString() const;
};

}  // namespace Engine
