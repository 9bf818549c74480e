#pragma once

#include "engine/frame/routine.h"
#include "framework/util/error/error.h"

namespace Veltrane {

// A component takes part in a phase of a LifecycleController by implementing that phase's interface.

/// The routine may be null. It is stepped once an update, whatever it yields.
class ISetupComponent {
 public:
  virtual ~ISetupComponent() = default;
  virtual Engine::Routine Setup() = 0;
};

class IStartComponent {
 public:
  virtual ~IStartComponent() = default;
  virtual void Start() = 0;
};

class IUpdateComponent {
 public:
  virtual ~IUpdateComponent() = default;
  virtual void Update(float dt) = 0;
};

class ICancelListener {
 public:
  virtual ~ICancelListener() = default;
  virtual void OnCancelled(bool successful) = 0;
};

/// Reports to the listener, at once or later.
class ICancelComponent {
 public:
  virtual ~ICancelComponent() = default;
  virtual void Cancel(Engine::Ref<ICancelListener> listener) = 0;
};

class ITeardownComponent {
 public:
  virtual ~ITeardownComponent() = default;
  virtual Engine::Routine Teardown() = 0;
};

class ICleanupComponent {
 public:
  virtual ~ICleanupComponent() = default;
  virtual void Cleanup() = 0;
};

/// Is cleaned up only if some other phase reached it.
class IExecutionCleanupComponent : public virtual ICleanupComponent {};

class IErrorHandler {
 public:
  virtual ~IErrorHandler() = default;
  virtual void OnError(const Error& error) = 0;
};

/// Reports its errors to the handler, which is null before it is registered and after the controller has ended.
class IErrorDispatcher {
 public:
  virtual ~IErrorDispatcher() = default;
  Engine::Ref<IErrorHandler> Handler;
};

}  // namespace Veltrane
