#pragma once

#include <exception>
#include <string>

namespace Engine {

/// Type and message of a caught exception, also one that is not a std::exception.
struct Failure {
  explicit Failure(std::exception_ptr exception);
  std::string TypeName;  // without its namespace
  std::string Message;
  std::exception_ptr Cause;  // the nested exception (std::throw_with_nested), or null

  /// "TypeName: message", causes included.
  std::string ToString() const;
};

}  // namespace Engine
