/*
 * Joins several exceptions into one numbered text and chooses where they are reported. The
 * constructor and GetString share Describe, so their texts differ only in the type name in front.
 */
#include "framework/util/update/compound_exception.h"

#include "engine/frame/loop.h"
#include "engine/object/console.h"
#include "engine/object/failure.h"
#include "engine/object/text.h"

namespace Veltrane {

namespace {

std::string Describe(const std::vector<std::exception_ptr>& exceptions) {
  std::string text = "Multiple Exceptions thrown:\n";
  for (std::size_t at = 0; at < exceptions.size(); ++at) {
    text += Engine::ToText(at + 1) + ". ";
    std::string indent;
    // Follows the chain of causes, each four spaces deeper than the one it caused: "1. A: x", then
    // "    B: y".
    for (std::exception_ptr exception = exceptions[at]; exception; indent += "    ") {
      const Engine::Failure failure(exception);
      text += indent + failure.TypeName + ": " + failure.Message + "\n";
      exception = failure.Cause;
    }
  }
  return text;
}

}  // namespace

CompoundException::CompoundException(std::vector<std::exception_ptr> exceptions)
    : std::runtime_error(Describe(exceptions)), Exceptions(std::move(exceptions)) {}

Engine::Event<std::exception_ptr>& CompoundException::Triggered() {
  static Engine::Event<std::exception_ptr> triggered;
  return triggered;
}

void CompoundException::Trigger(const std::vector<std::exception_ptr>& exceptions) {
  // Lets callers pass on the result of a run without checking whether anything failed.
  if (exceptions.empty()) return;
  if (!Triggered().IsEmpty()) {
    for (const std::exception_ptr& exception : exceptions) Triggered().Raise(exception);
  } else if (Engine::Loop::IsPlaying()) {
    for (const std::exception_ptr& exception : exceptions) Engine::Console::Exception(exception);
  } else {
    throw CompoundException(exceptions);
  }
}

std::string CompoundException::GetString(const std::vector<std::exception_ptr>& exceptions) {
  return "Veltrane.Utils.CompoundException: " + Describe(exceptions);
}

}  // namespace Veltrane
