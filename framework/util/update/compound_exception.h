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

  /// Reports failures one by one: to the handlers of Triggered; without any, to the engine's log. When no game runs
  /// they are thrown together.
  static void Trigger(const std::vector<std::exception_ptr>& exceptions);
  static Engine::Event<std::exception_ptr>& Triggered();

  /// What an exception made of these says, its type's name included.
  static std::string GetString(const std::vector<std::exception_ptr>& exceptions);
};

}  // namespace Veltrane
