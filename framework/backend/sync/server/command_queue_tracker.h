/*
 * Declares a listener that is subscribed to the command queue from Init to Dispose and passes
 * errors on to the event tracker, under the names below.
 */
#pragma once

#include "engine/object/type.h"
#include "framework/util/error/error.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

class ICommandQueue;
class IEventTracker;

/// Turns the queue's general errors into tracking events.
class CommandQueueTracker final : public Engine::Object, public IDisposable {
 public:
  static constexpr const char* ErrorEventName = "errors.sync";
  static constexpr const char* AttrKeyEventError = "error";
  static constexpr const char* AttrKeyEventSync = "sync";
  static constexpr const char* AttrKeyEventErrorId = "error_id";
  static constexpr const char* AttrKeyEventErrorDetails = "error_desc";

  static void Describe(Engine::TypeBuilder<CommandQueueTracker>& type);
  void Dispose() override;

 private:
  void Init();
  void OnGeneralError(const Error& error);

  // Null until the container has filled it in, which is why Dispose tests it before it
  // unsubscribes.
  ICommandQueue* _commandQueue = nullptr;
  IEventTracker* _eventTracker = nullptr;
};

}  // namespace Veltrane
