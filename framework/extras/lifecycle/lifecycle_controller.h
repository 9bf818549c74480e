#pragma once

#include <memory>
#include <vector>

#include "framework/extras/lifecycle/lifecycle_components.h"
#include "framework/util/types/disposable.h"
#include "framework/util/update/updateable.h"

namespace Veltrane {

enum class PhaseType { Stopped = 0, Setup = 1, Start = 2, Update = 3, Teardown = 4, Cleanup = 5, Cancel = 6 };

/// A call in the wrong phase throws std::logic_error and changes nothing.
class ILifecycleController : public IDeltaUpdateable<>,
                             public IDisposable,
                             public ICancelListener,
                             public IErrorHandler {
 public:
  /// Registers it for every phase whose interface it has, and keeps it until the controller is disposed.
  template <class T>
  std::shared_ptr<T> RegisterComponent(std::shared_ptr<T> component) {
    Register(component);
    return component;
  }
  /// While stopped.
  virtual void Start() = 0;
  /// During setup. If a component fails to cancel, the controller goes on to the start phase.
  virtual void Cancel() = 0;
  /// During the update phase.
  virtual void Teardown() = 0;

 protected:
  virtual void Register(const std::shared_ptr<Engine::Object>& component) = 0;
};

/// Drives components through setup, start, update, teardown and cleanup.
///
///   auto match = std::make_shared<LifecycleController>(scheduler);
///   match->RegisterComponent(std::make_shared<Arena>());   // an ISetupComponent and an IUpdateComponent
///   match->Start();
///
/// Setup routines run one after another, a step each frame; teardown routines likewise, last component first. A
/// reported error disposes the controller, and Cleanup is final. An exception from a component reaches the caller, and
/// the next update tries the phase again.
class LifecycleController : public Engine::Object, public ILifecycleController {
 public:
  /// Without a scheduler the owner calls Update.
  explicit LifecycleController(IUpdateScheduler* scheduler = nullptr);

  PhaseType Phase = PhaseType::Stopped;
  /// If false, a cancelled controller keeps its components and can be started again.
  bool DisposeAfterCancel = true;

  void RegisterSetupComponent(std::shared_ptr<ISetupComponent> component);
  void RegisterStartComponent(std::shared_ptr<IStartComponent> component);
  void RegisterUpdateComponent(std::shared_ptr<IUpdateComponent> component);
  void RegisterTeardownComponent(std::shared_ptr<ITeardownComponent> component);
  void RegisterCleanupComponent(std::shared_ptr<ICleanupComponent> component);
  void RegisterCancelComponent(std::shared_ptr<ICancelComponent> component);
  void RegisterCancelListener(std::shared_ptr<ICancelListener> component);
  void RegisterErrorDispatcher(std::shared_ptr<IErrorDispatcher> component);
  void RegisterErrorHandler(std::shared_ptr<IErrorHandler> component);

  void Start() override;
  void Cancel() override;
  void Teardown() override;
  void Update(float dt) override;
  void Dispose() override;
  void OnCancelled(bool successful) override;
  void OnError(const Error& error) override;

 protected:
  void Register(const std::shared_ptr<Engine::Object>& component) override;

 private:
  /// The components of one phase, and how far the phase has come.
  template <class Component>
  struct PhaseList {
    std::vector<std::shared_ptr<Component>> Components;
    int Position = 0;
    Engine::Routine Running;  // of the component at Position, in setup and teardown

    int Count() const { return static_cast<int>(Components.size()); }
    /// -1 when it is not in this phase.
    int IndexOf(const ICleanupComponent& component) const;
    void Restart(int position);
    /// Steps the routine at Position; when that ends, Position moves by `direction`.
    void Step(Engine::Routine (Component::*begin)(), int direction);
  };

  /// Counts the answers of the cancel components.
  struct CancelPhase : Engine::Object, ICancelListener {
    void OnCancelled(bool successful) override;
    void CheckFinished();

    LifecycleController* Controller = nullptr;
    PhaseList<ICancelComponent> List;
    std::vector<std::shared_ptr<ICancelListener>> Listeners;
    int SuccessCount = 0, TotalCount = 0;
    bool IsStarted = false;
  };

  bool WasComponentExecuted(const ICleanupComponent& component) const;

  IUpdateScheduler* _scheduler;
  PhaseList<ISetupComponent> _setupPhase;
  CancelPhase _cancelPhase;
  PhaseList<IStartComponent> _startPhase;
  PhaseList<IUpdateComponent> _updatePhase;
  PhaseList<ITeardownComponent> _teardownPhase;
  std::vector<std::shared_ptr<ICleanupComponent>> _cleanupComponents;
  std::vector<std::shared_ptr<IErrorDispatcher>> _errorDispatchers;
  std::vector<std::shared_ptr<IErrorHandler>> _errorHandlers;
};

}  // namespace Veltrane
