#pragma once

#include <exception>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/object/event.h"

namespace Veltrane {

/// Several exceptions in one, for code that calls many handlers and continues after a failure.
class CompoundException : public std::runtime_error {
 public:
  explicit CompoundException(std::vector<std::exception_ptr> exceptions);
  const std::vector<std::exception_ptr> Exceptions;

  /// Reports each exception to the handlers of Triggered, or to the engine's log if there are none. When no game is
  /// running, throws them together.
  static void Trigger(const std::vector<std::exception_ptr>& exceptions);
  static Engine::Event<std::exception_ptr>& Triggered();

  /// The message of a CompoundException of these, including its type name.
  static std::string GetString(const std::vector<std::exception_ptr>& exceptions);
};

}  // namespace Veltrane
